import { beforeEach, expect, test, vi } from 'vitest'
import { switchLanguage } from '@/core/translations'
import { answerRequests, gateway, keepSession, unreached } from '@/testing/answering'

beforeEach(() => {
  vi.useFakeTimers()
  return () => {
    vi.useRealTimers()
    localStorage.clear()
  }
})

const FUNCTION = 'report_norva_site_safety_emergency'

/** The page as it begins in a new tab. */
async function openPage() {
  sessionStorage.clear()
  vi.resetModules()
  const { backendService } = await import('./backendService')
  const { createUrgentCalls } = await import('./createUrgentCalls')
  const backend = backendService({ unavailable: 'Service unavailable.' })
  return createUrgentCalls<string>('calls', (words, { id, signal, timed }) =>
    backend.call(FUNCTION, { p_description: timed(words), p_capture_id: id }, { signal }),
  )
}

/** What reaches the backend, each time with the id of its request. */
function listen(answer: () => unknown, others = {}) {
  const heard: { p_description: string; p_capture_id: string }[] = []
  answerRequests({
    [`/rest/v1/rpc/${FUNCTION}`]: ({ body }: { body: (typeof heard)[number] }) => {
      heard.push(body)
      return answer()
    },
    ...others,
  })
  return heard
}

test.each([
  ['there is no network', () => unreached],
  ['a gateway answers in the place of the backend', () => gateway],
  ['nobody answers', () => new Promise(() => {})],
])(
  'what must arrive is sent again when %s, also after its tab was closed, and no longer',
  async (_, silence) => {
    const unheard = listen(silence)
    const page = await openPage()
    void page.call('Fire')
    await vi.advanceTimersByTimeAsync(39_000)
    expect(unheard.length).toBeGreaterThan(1)
    // Somebody presses once more.
    void page.call('Fire')
    // With its tab goes whatever it would have done later.
    vi.clearAllTimers()

    const heard = listen(() => ({ success: true }))
    await openPage()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(heard[0]).toEqual(unheard[0])
    expect(new Set(heard.map((call) => call.p_capture_id)).size).toBe(1)

    const later = listen(() => ({ success: true }))
    const { call } = await openPage()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(later).toEqual([])
    // The next one is another.
    const next = call('Fire')
    await vi.advanceTimersByTimeAsync(1000)
    expect(await next).toBe(true)
    expect(later[0]!.p_capture_id).not.toBe(unheard[0]!.p_capture_id)
  },
)

test('what must arrive is also sent by a tab that was open before, once the one that began it is closed', async () => {
  const heard = listen(() => ({ success: true }))
  await openPage()
  localStorage.setItem('calls', JSON.stringify([{ id: 'left behind', content: 'Fire', isLate: true }]))
  dispatchEvent(new StorageEvent('storage', { key: 'calls' }))
  await vi.advanceTimersByTimeAsync(60_000)
  // The pages of the tests before hear of it, too.
  expect(heard).toContainEqual({ p_description: 'Fire', p_capture_id: 'left behind' })
  expect(localStorage.getItem('calls')).toBe('[]')
})

const MINUTE = 60_000

test('a call that arrives hours later begins with its time, which every reader knows', async () => {
  await switchLanguage('ar')
  const called = new Date('2026-12-29T20:57').getTime()
  // The phone is a day ahead, and has heard so.
  const clock = called + 24 * 60 * MINUTE
  vi.setSystemTime(clock)
  listen(() => unreached)
  const { call } = await openPage()
  const { setClockBy } = await import('./clock')
  setClockBy(new Response(null, { headers: { date: new Date(called).toUTCString() } }))
  void call('حريق')
  await vi.advanceTimersByTimeAsync(1000)
  vi.clearAllTimers()
  vi.setSystemTime(clock + 180 * MINUTE)
  const heard = listen(() => ({ success: true }))
  await openPage()
  await vi.advanceTimersByTimeAsync(1000)
  expect(heard).toMatchObject([{ p_description: '29/12/2026, 20:57 · حريق' }])
})

test('whoever calls again calls now, also hours later while the first call is on its way', async () => {
  listen(() => unreached)
  const { call } = await openPage()
  for (const _ of ['at first', 'again']) {
    void call('Fire')
    await vi.advanceTimersByTimeAsync(4 * MINUTE)
  }
  const heard = listen(() => unreached)
  await vi.advanceTimersByTimeAsync(5000)
  expect(heard).toMatchObject([{ p_description: 'Fire' }])

  await vi.advanceTimersByTimeAsync(180 * MINUTE)
  let again: Promise<boolean>
  const heardLater = listen(() => {
    again ??= call('Fire')
    return { success: true }
  })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await again!).toBe(true)
  expect(heardLater.map((told) => told.p_description)).toEqual([expect.stringMatching(/.+ · Fire/), 'Fire'])
  expect(heardLater[0]!.p_capture_id).not.toBe(heardLater[1]!.p_capture_id)
  expect(localStorage.getItem('calls')).toBe('[]')
})

test('a call is as old as the clock says by which it was made, though the backend’s is known since', async () => {
  const headers = { date: new Date(Date.now() + 24 * 60 * MINUTE).toUTCString() }
  const answers = [
    Response.json({ success: true }),
    new Response('no healthy upstream', { status: 503, headers }),
  ]
  const heard = listen(() => answers.pop())
  const { call } = await openPage()
  const arrival = call('Fire')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await arrival).toBe(true)
  expect(heard.map((told) => told.p_description)).toEqual(['Fire', 'Fire'])
})

test('the call of somebody whose session has ended elsewhere waits until they have signed in again', async () => {
  keepSession('Sara')
  const refused = listen(
    () => Response.json({ message: 'NOT AUTHENTICATED OR NO ORGANIZATION' }, { status: 400 }),
    { '/auth/v1/user': Response.json({ error_code: 'session_not_found' }, { status: 403 }) },
  )
  const { call } = await openPage()
  const arrival = call('Fire')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(refused).toHaveLength(1)

  const heard = listen(() => ({ success: true }))
  keepSession('Omar')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(heard).toEqual([])
  keepSession('Sara')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(heard).toEqual(refused)
  expect(await arrival).toBe(true)
})

test('a call whose author signs out and in again while it is under way is sent once more', async () => {
  keepSession('Sara')
  const heard = listen(() => {
    if (heard.length > 1) return { success: true }
    keepSession('Sara')
    return Response.json({ message: 'NOT AUTHENTICATED OR NO ORGANIZATION' }, { status: 400 })
  })
  const { call } = await openPage()
  const arrival = call('Fire')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await arrival).toBe(true)
  expect(heard[1]).toEqual(heard[0])
})

test('the call of somebody who is not signed in is refused once', async () => {
  const heard = listen(() => Response.json({ message: 'NOT AUTHENTICATED' }, { status: 400 }))
  const { call } = await openPage()
  const arrival = call('Fire')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(heard).toHaveLength(1)
  expect(await arrival).toBe(false)
})
