import { expect, test } from 'vitest'
import { answerRequests, sessionOf } from '@/testing/answering'
import { backendClient, SESSION_KEY } from './backendClient'
import { now } from './clock'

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
