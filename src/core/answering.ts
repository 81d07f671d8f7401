import { vi } from 'vitest'

type Answer = (request: { path: string; body: unknown }) => unknown

/** For tests: stands in for the network. `answers` holds what each address gives; an `Error` means nobody answered. */
export function answerRequests(answers: Record<string, unknown>) {
  const asked: string[] = []
  vi.stubGlobal('fetch', async (input: string | URL | Request, init?: RequestInit) => {
    const { pathname } = new URL(input instanceof Request ? input.url : input, window.location.origin)
    asked.push(pathname)
    const answer = answers[pathname]
    const body = typeof init?.body === 'string' ? (JSON.parse(init.body) as unknown) : undefined
    const given = typeof answer === 'function' ? await (answer as Answer)({ path: pathname, body }) : answer
    if (given instanceof Error) throw given
    if (given instanceof Response) return given.clone()
    return Response.json(given ?? null)
  })
  return asked
}
