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

/** A document of 6 MB, as text, with the question about it. */
const LARGEST_BODY = 10 * 1024 * 1024

async function readBody(request: Request): Promise<object> {
  const chunks: Uint8Array[] = []
  let size = 0
  for await (const chunk of (request.body ?? []) as AsyncIterable<Uint8Array>) {
    size += chunk.byteLength
    if (size > LARGEST_BODY) throw new Refusal('THE TEXT IS TOO LONG')
    chunks.push(chunk)
  }
  const body = await new Response(new Blob(chunks as BlobPart[])).json().catch(() => null)
  if (typeof body !== 'object' || body === null) throw new Refusal('INVALID DATA')
  return body
}
