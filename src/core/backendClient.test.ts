import { expect, test, vi } from 'vitest'
import { answerRequests, keepSession, sessionOf, unreached } from '@/testing/answering'
import { backendClient, SESSION_KEY } from './backendClient'
import { now } from './clock'
import { fetchFromBackend } from './fetchFromBackend'
import { isOfflineError } from './isOfflineError'

const HOUR = 3600

/** What the backend gives whoever signs in when its clock shows this, in seconds since 1970. */
const sessionAt = (time: number) => ({
  ...sessionOf('sara'),
  access_token: `a.${btoa(JSON.stringify({ exp: time + HOUR }))}.c`,
})

test('a session that ended behind a clock that was put back is renewed, and the question asked again', async () => {
  const today = Math.round(Date.now() / 1000)
  const signedIn = sessionAt(today - 2 * HOUR)
  // This device was a day ahead when somebody signed in on it.
  localStorage.setItem(SESSION_KEY, JSON.stringify({ ...signedIn, expires_at: today + 24 * HOUR }))
  const date = new Date(today * 1000 + 24 * HOUR * 1000).toUTCString()
  let tries = 0
  const asked = answerRequests({
    '/auth/v1/token': sessionAt(today + 24 * HOUR),
    '/rest/v1/sites': () =>
      (tries += 1) === 1
        ? Response.json({ message: 'JWT expired' }, { status: 401, headers: { date } })
        : [{ id: 'north' }],
  })
  const { data } = await backendClient.getClient().from('sites').select()
  expect(data).toEqual([{ id: 'north' }])
  expect(asked).toEqual(['/rest/v1/sites', '/auth/v1/token', '/rest/v1/sites'])
  expect(now() / 1000).toBeCloseTo(today + 24 * HOUR, -1)
})

test('a session that ended elsewhere, behind a clock that was put back, is taken off the device', async () => {
  const today = Math.round(Date.now() / 1000)
  localStorage.setItem(SESSION_KEY, JSON.stringify(sessionAt(today - HOUR / 2)))
  const headers = { date: new Date((today + HOUR) * 1000).toUTCString() }
  const refuse = (status: number) => Response.json({ message: 'JWT expired' }, { status, headers })
  const asked: string[] = answerRequests({
    '/auth/v1/token': refuse(400),
    '/auth/v1/logout': () => (asked.length < 9 ? refuse(403) : unreached),
    '/rest/v1/sites': refuse(401),
  })
  const { error } = await backendClient.getClient().from('sites').select()
  expect(error?.message).toBe('JWT expired')
  expect(localStorage.getItem(SESSION_KEY)).toBeNull()
  expect(asked).toEqual(['/rest/v1/sites', '/auth/v1/token', '/auth/v1/logout'])
})

test('what is asked with a session that cannot be renewed for lack of a network may be asked again', async () => {
  keepSession('sara', -HOUR)
  answerRequests({
    '/auth/v1/token': unreached,
    '/rest/v1/rpc/ask': Response.json({ message: 'permission denied' }, { status: 401 }),
  })
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  const answer = backendClient
    .getClient()
    .rpc('ask')
    .then(({ error }) => error?.message)
  await vi.advanceTimersByTimeAsync(120_000)
  vi.useRealTimers()
  expect(isOfflineError(await answer)).toBe(true)
})

test.each([28, 45, 14])(
  'a network that comes back after %i seconds is asked at once, and once for a session that ended meanwhile',
  async (seconds) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
    const client = backendClient.getClient()
    keepSession(`sara ${seconds}`, -HOUR)
    answerRequests({ '/auth/v1/token': unreached, '/rest/v1/rpc/ask': unreached })
    void client.rpc('ask').then()
    await vi.advanceTimersByTimeAsync(seconds * 1000)

    let renewals = 0
    answerRequests({
      '/auth/v1/token': () => {
        renewals += 1
        return sessionOf('sara')
      },
      '/rest/v1/rpc/ask': () =>
        renewals > 0 ? 'answered' : Response.json({ message: 'permission denied' }, { status: 401 }),
    })
    const answer = vi.fn()
    void client.rpc('ask').then(({ data }) => answer(data))
    await vi.advanceTimersByTimeAsync(2000)
    vi.useRealTimers()
    expect(answer).toHaveBeenCalledWith('answered')
    expect(renewals).toBe(1)
  },
)

test('a tab that sleeps while it renews a session does not wake with a token that another tab has used up', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  const asked = answerRequests({ '/auth/v1/token': unreached })
  const end = vi.fn()
  fetchFromBackend(async () => undefined)('/auth/v1/token?grant_type=refresh_token').catch(end)
  await vi.advanceTimersByTimeAsync(500)
  vi.setSystemTime(Date.now() + HOUR * 1000)
  await vi.advanceTimersByTimeAsync(2000)
  vi.useRealTimers()
  expect(end).toHaveBeenCalledWith(unreached)
  expect(asked).toHaveLength(1)
})

test.each([
  ['the database', '/rest/v1/sites', 30],
  ['whoever renews the session', '/auth/v1/token', 15],
  ['whoever keeps a large file', '/storage/v1/object', Infinity],
])('a question to which %s gives no answer ends in its time', async (_, path, seconds) => {
  vi.useFakeTimers()
  vi.stubGlobal(
    'fetch',
    (_address: string, { signal }: RequestInit = {}) =>
      new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  )
  const began = Date.now()
  let ended = Infinity
  const end = () => (ended = (Date.now() - began) / 1000)
  void fetchFromBackend(async () => undefined)(`https://backend${path}`).catch(end)
  await vi.advanceTimersByTimeAsync(3_600_000)
  vi.useRealTimers()
  expect(ended).toBe(seconds)
})
