import { Refusal } from './backend.ts'
import { MissingSetting } from './settings.ts'

/** The application may be served from another address than the project. */
const forEveryOrigin = (request: Request) => ({
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'POST, OPTIONS',
  'access-control-allow-headers': request.headers.get('access-control-request-headers') ?? '*',
})

/** Answers a request with what `work` makes of its JSON body, in the form that all serverless functions share. */
export async function answer<Body>(
  request: Request,
  work: (body: Partial<Body>) => Promise<unknown>,
): Promise<Response> {
  const headers = forEveryOrigin(request)
  if (request.method === 'OPTIONS') return new Response(null, { status: 204, headers })
  try {
    return Response.json({ success: true, data: await work(await readBody(request)) }, { headers })
  } catch (error) {
    const refused = error instanceof Refusal
    if (!refused) console.error(error)
    // Whoever sets the project up looks here first.
    const { message, code } = refused
      ? error
      : new Refusal(error instanceof MissingSetting ? error.message : 'Service unavailable.')
    return Response.json(
      { success: false, error: { message, code } },
      { status: refused ? 400 : 500, headers },
    )
  }
}

async function readBody(request: Request): Promise<object> {
  const body = await request.json().catch(() => null)
  if (typeof body !== 'object' || body === null) throw new Refusal('INVALID DATA')
  return body
}
