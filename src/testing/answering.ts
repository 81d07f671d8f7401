import { afterAll, vi } from 'vitest'
import { SESSION_KEY } from '@/core/backendClient'

type Answer = (request: { path: string; query: URLSearchParams; body: unknown }) => unknown

/** Nobody answers. */
export const unreached = new TypeError('Failed to fetch')

/** A gateway answers in the place of the backend. */
export const gateway = new Response('no healthy upstream', { status: 503 })

const silence = () => new Promise<Response>(() => {})

// What a test has left under way would otherwise go on when the simulated browser is gone.
afterAll(() => void vi.stubGlobal('fetch', silence))

/** Stands in for the network. `answers` holds what each address gives; an `Error` means nobody answered. */
export function answerRequests(answers: Record<string, unknown>) {
  const asked: string[] = []
  vi.stubGlobal('fetch', async (input: string | URL | Request, init?: RequestInit) => {
    const { pathname, searchParams: query } = new URL(
      input instanceof Request ? input.url : input,
      window.location.origin,
    )
    asked.push(pathname)
    // Screens get to show that they wait.
    await new Promise((resolve) => setTimeout(resolve, 5))
    const answer = answers[pathname]
    const body = typeof init?.body === 'string' ? (JSON.parse(init.body) as unknown) : undefined
    const given =
      typeof answer === 'function' ? await (answer as Answer)({ path: pathname, query, body }) : answer
    if (fetch === silence) return silence()
    if (given instanceof Error) throw given
    if (given instanceof Response) return given.clone()
    return Response.json(given ?? null)
  })
  return asked
}

let sessions = 0

/** What the backend answers when this account signs in. */
export const sessionOf = (account: string, seconds = 3600) => ({
  access_token: `a.${btoa(JSON.stringify({ session_id: `${(sessions += 1)}` }))}.c`,
  refresh_token: `r of ${account}`,
  token_type: 'bearer',
  expires_in: seconds,
  expires_at: Math.round(Date.now() / 1000) + seconds,
  user: { id: account },
})

/** Signs this account in on the device, as an earlier visit would have left it. */
export const keepSession = (account: string, seconds?: number) =>
  localStorage.setItem(SESSION_KEY, JSON.stringify(sessionOf(account, seconds)))

/** The tab is looked at again, whereupon the client announces the session once more. */
export function lookAtTabAgain() {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible')
  window.dispatchEvent(new Event('visibilitychange'))
}
