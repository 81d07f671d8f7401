/*
 * Checks how `usePermitPage` keeps its permits current: while one is open, after the browser is
 * back online or visible, after lost answers, after a stop, and on a reload. Small components show
 * what the hook returns as button texts, and clicking them opens a permit. The backend's answers
 * come from variables or queues that a test changes midway. One function serves the list and the
 * open permit's card; a request for the card carries `p_permit_id`.
 */
import { act, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { keepVisit } from '@/core/visit'
import { gateway, keepSession } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { stopCalls } from './urgentCalls'
import { usePermitPage } from './usePermitPage'

// Timers are faked inside the tests, so a failing one must not leave them to the next.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** What the page knows of its one permit. */
function Known() {
  // The same button opens the permit and closes it again. Its text joins the status and the number
  // of blockers, as in "ACTIVE 0".
  const { permits, openId, setOpenId } = usePermitPage()
  return permits.map(({ id, status, blockers }) => (
    <button key={id} onClick={() => setOpenId(openId ? null : id)}>{`${status} ${blockers?.length}`}</button>
  ))
}

test.each(['DRAFT', 'APPROVED'])(
  'an open permit that waits learns by itself when nothing is in its way any more: %s',
  async (status) => {
    // Intervals alone are faked, so 20 seconds of them can be skipped while `setTimeout` keeps
    // running in real time.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
    const waiting = { id: 'P', status, checks: [], blockers: [{ code: 'ISOLATION_NOT_VERIFIED' }] }
    // Read anew by the answering function at each request, so assigning it later changes what the
    // backend says next.
    let now = waiting
    await showTo(
      {},
      <MemoryRouter>
        <Known />
      </MemoryRouter>,
      { list_norva_site_safety_permits: () => [now] },
    )
    fireEvent.click(await screen.findByText(`${status} 1`))
    now = { ...waiting, blockers: [] }
    await vi.advanceTimersByTimeAsync(20_000)
    expect(await screen.findByText(`${status} 0`)).toBeTruthy()
  },
)

test('an open permit learns of a stop also where the list has learned of it before', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const whole = { id: 'P', status: 'ACTIVE', checks: [], blockers: [] }
  let now = whole
  const answered = { list: 0, card: 0 }
  await showTo(
    {},
    <MemoryRouter>
      <Known />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: ({ body }: { body: { p_permit_id?: string } }) => {
        answered[body.p_permit_id ? 'card' : 'list'] += 1
        return [now]
      },
    },
  )
  fireEvent.click(await screen.findByText('ACTIVE 0'))
  // The card must have asked while the permit was still ACTIVE; otherwise its first answer could
  // already tell of the stop and the test would prove nothing.
  await vi.waitFor(() => expect(answered.card).toBe(1))
  now = { ...whole, status: 'SUSPENDED' }
  window.dispatchEvent(new Event('online'))
  // The list asks again before any interval is advanced by hand, which sets up the order that the
  // title speaks of.
  await vi.waitFor(() => expect(answered.list).toBe(2))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await screen.findByText('SUSPENDED 0')).toBeTruthy()
})

function Failure() {
  const { failure, setOpenId } = usePermitPage()
  // Shows the failure's text, or a fixed one when there is none. A click opens P and never closes
  // it.
  return <button onClick={() => setOpenId('P')}>{failure || 'as it stands'}</button>
}

test('one lost answer pushes no open permit down, and what is said of a second one goes with the next answer', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  let answer: unknown = [{ id: 'P', status: 'ACTIVE', checks: [], blockers: [] }]
  const asked = { list: 0, card: 0 }
  await showTo(
    {},
    <MemoryRouter>
      <Failure />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: ({ body }: { body: { p_permit_id?: string } }) => {
        asked[body.p_permit_id ? 'card' : 'list'] += 1
        return answer
      },
    },
  )
  fireEvent.click(await screen.findByText('as it stands'))
  await vi.waitFor(() => expect(asked).toEqual({ list: 1, card: 1 }))
  // Keeps the good answer, to be put back after the lost ones.
  const known = answer
  answer = gateway
  await vi.advanceTimersByTimeAsync(20_000)
  await vi.waitFor(() => expect(asked.card).toBe(2))
  await vi.advanceTimersByTimeAsync(20_000)
  await screen.findByText('Service unavailable.')
  // The counts are exact: since the opening, the list has been asked once more and the card three
  // times more.
  expect(asked).toEqual({ list: 2, card: 4 })
  answer = known
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await screen.findByText('as it stands')).toBeTruthy()
})

/**
 * `act` lets React apply the state changes that the timers cause, so the checks after it can look
 * at once with `getByText`.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

test('where a woken phone loses a second answer, the list says that it may be old, until it is read again', async () => {
  const line = { id: 'P', status: 'ACTIVE', blockers: [] }
  let answer: unknown = [line]
  await showTo(
    {},
    <MemoryRouter>
      <Known />
      <Failure />
    </MemoryRouter>,
    { list_norva_site_safety_permits: () => answer },
  )
  await screen.findByText('ACTIVE 0')
  // Faked only after the first list is on the screen, because the waiting of `findByText` has its
  // own timeout. From here on the test moves time with `pass`.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  answer = gateway
  document.dispatchEvent(new Event('visibilitychange'))
  await pass(9)
  expect(screen.getByText('as it stands')).toBeTruthy()
  // That makes 11 seconds since the waking. The message was absent at 9, so one lost answer stays
  // unmentioned; at 21, the new answer has removed it.
  await pass(2)
  expect(screen.getByText('Service unavailable.')).toBeTruthy()
  answer = [{ ...line, status: 'SUSPENDED' }]
  await pass(10)
  expect(screen.getByText('as it stands')).toBeTruthy()
  expect(screen.getByText('SUSPENDED 0')).toBeTruthy()
})

test('what an open permit has told of a stop stays when its card closes', async () => {
  const line = { id: 'P', status: 'ACTIVE', blockers: [] }
  const stopped = { ...line, status: 'SUSPENDED' }
  // A queue of one: the first request for the list gets the ACTIVE line, and once `pop` finds
  // nothing, later ones get the stopped permit.
  const lists = [line]
  await showTo(
    {},
    <MemoryRouter>
      <Known />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: ({ body }: { body: { p_permit_id?: string } }) => [
        body.p_permit_id ? { ...stopped, checks: [] } : (lists.pop() ?? stopped),
      ],
    },
  )
  fireEvent.click(await screen.findByText('ACTIVE 0'))
  // This click closes the card, so the last check is about what the list shows without it.
  fireEvent.click(await screen.findByText('SUSPENDED 0'))
  expect(await screen.findByText('SUSPENDED 0')).toBeTruthy()
})

test('what somebody has stopped shows as stopped once that has arrived, also while its card is closed', async () => {
  const line = { id: 'P', status: 'ACTIVE', blockers: [] }
  const lists = [line]
  await showTo(
    {},
    <MemoryRouter>
      <Known />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: () => [lists.pop() ?? { ...line, status: 'SUSPENDED' }],
      transition_norva_site_safety_permit: () => ({ success: true }),
    },
  )
  await screen.findByText('ACTIVE 0')
  // The permit was never opened and the test moves no timers, so what follows rests on the arrival
  // of the stop.
  await stopCalls.call({ permitId: 'P', payload: {} })
  expect(await screen.findByText('SUSPENDED 0')).toBeTruthy()
})

test('after a reload, the permit that the address names shows before the list has come', async () => {
  keepSession('me')
  keepVisit({ openId: 'P' })
  await showTo(
    {},
    <MemoryRouter initialEntries={['/?focus=P']}>
      <Known />
    </MemoryRouter>,
    {
      // The list's promise never settles, so the text can come from the card's answer alone.
      list_norva_site_safety_permits: ({ body }: { body: { p_permit_id?: string } }) =>
        body.p_permit_id ? [{ id: 'P', status: 'ACTIVE', checks: [], blockers: [] }] : new Promise(() => {}),
    },
  )
  expect(await screen.findByText('ACTIVE 0')).toBeTruthy()
})
