import { claimsOf } from './claimsOf'
import { now, setClockBy } from './clock'
import { fetchNow } from './fetching'
import { WITHOUT_ANSWER } from './isOfflineError'

type Fetch = typeof fetch

const tokenOf = (headers: Headers) => headers.get('authorization')?.replace('Bearer ', '')

/** Whether this token has expired. An API key never expires. */
const hasEnded = (token?: string) => (claimsOf(token).exp ?? Infinity) * 1000 <= now()

/** The database answers within 8 seconds, or refuses. A session that is renewed holds up all that is asked meanwhile. */
const ANSWER_MS = { rest: 30_000, auth: 15_000 }

/**
 * Ends a question to which no answer begins: on a site's network a connection can die unnoticed, and all that waits for it
 * would wait for ever. Files and serverless functions may take their time, as may the rest of a long answer.
 */
const fetchInTime: Fetch = async (input, init) => {
  const asked = /\/(rest|auth)\/v1\//.exec(String(input))?.[1] as keyof typeof ANSWER_MS | undefined
  if (!asked) return fetch(input, init)
  const connection = new AbortController()
  const end = () => connection.abort(init?.signal?.reason)
  if (init?.signal?.aborted) end()
  init?.signal?.addEventListener('abort', end)
  const timer = setTimeout(() => connection.abort(new TypeError(WITHOUT_ANSWER)), ANSWER_MS[asked])
  try {
    return await fetch(input, { ...init, signal: connection.signal })
  } finally {
    clearTimeout(timer)
  }
}

const AGAIN_MS = 1000

/**
 * Asks until there is a network. The client waits up to 13 seconds between attempts to renew a session, and with it whatever
 * needs one.
 */
const fetchOnceReached: Fetch = async (input, init) => {
  const end = Date.now() + ANSWER_MS.auth
  for (;;) {
    try {
      return await fetchInTime(input, init)
    } catch (error) {
      await new Promise((resolve) => setTimeout(resolve, AGAIN_MS))
      // A tab can sleep meanwhile, and another one use up the token that this one would ask with.
      if (Date.now() >= end) throw error
    }
  }
}

/**
 * A session ends by this device's own clock: compared with the backend's, a phone that is an hour ahead would renew its
 * session before every request, and never get further.
 */
async function byOwnClock(response: Response) {
  const { expires_at: _, ...session } = (await response.json()) as Record<string, unknown>
  return Response.json(session)
}

/**
 * Only status 400 says that a session has ended. The client ends it after others, too, though the backend may only have
 * been asked too often at once by all the phones of a site, which share one address. After a 503 it asks again.
 */
const refuseToRenew = (response: Response) =>
  response.status === 400 ? response : new Response(null, { status: 503 })

/**
 * Asks the backend for the client, whatever this device's clock says. When it was put back since the sign-in, the client
 * holds an ended session for a valid one: `renew` it then, and ask once more. The same helps after the backend changed
 * the keys that it signs sessions with.
 */
export const fetchFromBackend =
  (renew: (refused?: string) => Promise<string | undefined>): Fetch =>
  async (input, init) => {
    const address = String(input)
    const isRenewal = address.includes('grant_type=refresh_token')
    const response = await fetchNow(() => (isRenewal ? fetchOnceReached : fetchInTime)(input, init))
    setClockBy(response)
    if (address.includes('/auth/v1/token')) {
      if (response.ok) return byOwnClock(response)
      return isRenewal ? refuseToRenew(response) : response
    }
    // Whoever signs out needs no new session, and `renew` itself signs out where there is none.
    if (address.includes('/auth/v1/logout')) return response
    const headers = new Headers(init?.headers)
    const isRefused =
      (response.status === 401 && !address.includes('/auth/v1/')) ||
      (!response.ok && hasEnded(tokenOf(headers)))
    const token = isRefused && (await renew(tokenOf(headers)))
    if (!token) return response
    headers.set('authorization', `Bearer ${token}`)
    return fetchInTime(input, { ...init, headers })
  }
