import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { usePermitPage } from './usePermitPage'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** What the page knows of its one permit. */
function Known() {
  const { permits, detailsOf, setOpenId } = usePermitPage()
  const permit = permits[0] && detailsOf(permits[0])
  return (
    <button onClick={() => setOpenId('P')}>{permit && `${permit.status} ${permit.blockers.length}`}</button>
  )
}

test('an open permit that waits to begin learns by itself when nothing is in its way any more', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const waiting = { id: 'P', status: 'APPROVED', checks: [], blockers: [{ code: 'ISOLATION_NOT_VERIFIED' }] }
  let now = waiting
  await showTo(
    {},
    <MemoryRouter>
      <Known />
    </MemoryRouter>,
    { list_norva_site_safety_permits: () => [now] },
  )
  fireEvent.click(await screen.findByText('APPROVED 1'))
  now = { ...waiting, blockers: [] }
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await screen.findByText('APPROVED 0')).toBeTruthy()
})
