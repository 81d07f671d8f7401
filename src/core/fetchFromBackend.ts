import { now, setClockBy } from './clock'
import { fetchNow } from './fetching'

type Fetch = typeof fetch

const tokenOf = (headers: Headers) => headers.get('authorization')?.replace('Bearer ', '')

/** Whether this token has expired. An API key never expires. */
function hasEnded(token = ''): boolean {
  try {
    const content = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    const { exp } = JSON.parse(atob(content)) as { exp?: number }
    return exp !== undefined && exp * 1000 <= now()
  } catch {
    return false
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
 * Asks the backend for the client, whatever this device's clock says. When it was put back since the sign-in, the client
 * holds an ended session for a valid one: `renew` it then, and ask once more. The same helps after the backend changed
 * the keys that it signs sessions with.
 */
export const fetchFromBackend =
  (renew: () => Promise<string | undefined>): Fetch =>
  async (input, init) => {
    const response = await fetchNow(() => fetch(input, init))
    setClockBy(response)
    const address = String(input)
    if (address.includes('/auth/v1/token')) return response.ok ? byOwnClock(response) : response
    const headers = new Headers(init?.headers)
    const isRefused =
      (response.status === 401 && !address.includes('/auth/v1/')) ||
      (!response.ok && hasEnded(tokenOf(headers)))
    const token = isRefused && (await renew())
    if (!token) return response
    headers.set('authorization', `Bearer ${token}`)
    return fetch(input, { ...init, headers })
  }
