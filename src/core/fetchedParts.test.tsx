import { render, screen } from '@testing-library/react'
import { Suspense } from 'react'
import { expect, test } from 'vitest'
import { afterPage } from './fetchedParts'

test('a part that the network keeps away leaves the frame standing, and comes when the network returns', async () => {
  let tries = 0
  const Part = afterPage(async () => {
    tries += 1
    if (tries === 1) throw new TypeError('Failed to fetch dynamically imported module')
    return () => <p>Sunny</p>
  })
  render(
    <>
      <button type="button">Emergency</button>
      <Suspense fallback={null}>
        <Part />
      </Suspense>
    </>,
  )
  await expect.poll(() => tries).toBe(1)
  expect(screen.getByRole('button', { name: 'Emergency' })).toBeTruthy()
  window.dispatchEvent(new Event('online'))
  await screen.findByText('Sunny')
})
