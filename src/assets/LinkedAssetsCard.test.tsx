/*
 * Tests how the card of linked assets keeps up with changes made elsewhere: after a refused
 * removal, and while it merely stands open. Both tests answer the read from a variable that they
 * change midway, so the next read gets the new state.
 */
import { act, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { LinkedAssetsCard } from './LinkedAssetsCard'

afterEach(() => {
  // The second test replaces timers; left in place, they would reach into whatever runs after it.
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('an asset that a colleague has removed leaves the list when its removal is refused', async () => {
  const removed = new Response(JSON.stringify({ message: 'LINK NOT FOUND IN THIS ORGANIZATION' }), {
    status: 400,
  })
  const crane = { linkId: 'l1', equipmentId: 'a1', name: 'Crane', linkedVia: 'METHOD_STATEMENT' }
  let assets = [crane]
  await showTo(
    {},
    <MemoryRouter>
      <LinkedAssetsCard scope={{ methodStatementId: 'm1' }} />
    </MemoryRouter>,
    {
      // A function, so that each read sees the current list and not the one from the start.
      get_norva_site_safety_linked_assets: () => ({ readiness: 'READY', assets }),
      unlink_norva_site_safety_asset: removed,
    },
  )
  const remove = await screen.findByRole('button', { name: 'Remove' })
  // The colleague's removal: from here on the server no longer has the crane, though the card
  // still shows it.
  assets = []
  fireEvent.click(remove)
  // Waiting for the message first makes sure that the refusal has arrived before the list is
  // checked.
  await screen.findAllByText(/link not found/i)
  expect(screen.queryByText('Crane')).toBe(null)
})

test('a job that stands open learns within a minute that its crane was blocked', async () => {
  // Only the timeouts are faked. They also move along with real time, so that waiting for a text
  // does not stall.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  let readiness = 'READY'
  await showTo(
    {},
    <MemoryRouter>
      <LinkedAssetsCard scope={{ methodStatementId: 'm1' }} readOnly />
    </MemoryRouter>,
    { get_norva_site_safety_linked_assets: () => ({ readiness, assets: [] }) },
  )
  await screen.findByText('Ready')
  readiness = 'NOT_READY'
  // Just over a minute, inside act so that React has taken in the new answer before the check.
  await act(() => vi.advanceTimersByTimeAsync(61_000))
  await screen.findByText('Not ready')
})
