/*
 * Checks what becomes of lazily loaded parts whose code fails to arrive: one waits for the network
 * beside a working frame, the other leads to a reload.
 */
import { render, screen } from '@testing-library/react'
import { Suspense } from 'react'
import { expect, test, vi } from 'vitest'
import { afterPage, whenOpened } from './fetchedParts'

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
  // The first attempt must have failed before the event below: `online` is listened for only after
  // a failure, and an earlier event would go unheard.
  await expect.poll(() => tries).toBe(1)
  expect(screen.getByRole('button', { name: 'Emergency' })).toBeTruthy()
  window.dispatchEvent(new Event('online'))
  await screen.findByText('Sunny')
})

test('a tool whose code a new version has taken away loads the application anew', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const Search = whenOpened(async () => {
    throw new TypeError('Failed to fetch dynamically imported module')
  })
  render(<Search />)
  // The reload shows itself here by its entry in session storage.
  await expect.poll(() => sessionStorage.getItem('norva_page_reload_at')).not.toBeNull()
})
