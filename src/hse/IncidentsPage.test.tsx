/*
 * Checks that a failed read after the page comes back into view neither removes the open
 * investigation form nor ends the attempts to read.
 */
import { act, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { IncidentsPage } from './IncidentsPage'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a phone that wakes on a bad network keeps the investigation that somebody types, and reads again', async () => {
  const incident = {
    id: 'i',
    occurredAt: '2030-05-06T07:00:00Z',
    classification: 'NEAR_MISS',
    status: 'UNDER_INVESTIGATION',
    investigatorId: 'me',
  }
  const readInvestigations = vi.fn<() => unknown>(() => [])
  await showTo(
    { isOwner: true },
    <MemoryRouter initialEntries={['/?focus=i']}>
      <IncidentsPage />
    </MemoryRouter>,
    {
      '/rest/v1/safety_incidents': [incident],
      '/rest/v1/safety_incident_investigations': readInvestigations,
    },
  )
  const cause = await screen.findByLabelText('Root cause')
  fireEvent.change(cause, { target: { value: 'No clamp' } })
  // Fails the next read alone; the ones after it get the empty list again.
  readInvestigations.mockReturnValueOnce(new Response('', { status: 502 }))
  // Faked after the first load, and just these two, so that the waits between attempts can be
  // skipped.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await act(async () => {
    document.dispatchEvent(new Event('visibilitychange'))
    await vi.waitFor(async () => {
      // Moves ten seconds on at each try. More than two calls means the first load, the failed
      // read and at least one after it.
      await vi.advanceTimersByTimeAsync(10_000)
      expect(readInvestigations.mock.calls.length).toBeGreaterThan(2)
    })
  })
  // Being connected shows that the same field is still on the page, not a new one in its place.
  expect(cause).toMatchObject({ isConnected: true, value: 'No clamp' })
})
