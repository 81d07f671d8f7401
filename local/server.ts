import type { IncomingMessage, ServerResponse } from 'node:http'
import { type Duplex, Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { ReadableStream as NodeStream } from 'node:stream/web'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import { DISK_IS_FULL, type Endpoint, isDiskFull, type Local, Refusal, type Upgrade, json } from './http.ts'
import { type Caller, SIGNED_OUT } from './postgres/database.ts'
import { refusedBy } from './refusedToken.ts'
import { callerWith } from './tokens.ts'

/** Of every answer that does not say otherwise. */
const HEADERS = {
  // Pages of other origins, such as the phone shell's own, call with a token and never with a cookie.
  'access-control-allow-origin': '*',
  'access-control-expose-headers': '*',
  // A shared device shall not keep what it has shown.
  'cache-control': 'no-store',
  'x-content-type-options': 'nosniff',
}

/** The part that answers this address, and the path that follows its prefix. */
function find<T>(parts: Record<string, T>, address: string | undefined): [T, string] | undefined {
  const path = address?.split('?', 1)[0] ?? ''
  const prefix = Object.keys(parts).find((start) => path === start || path.startsWith(`${start}/`))
  return prefix === undefined ? undefined : [parts[prefix]!, path.slice(prefix.length)]
}

/** Answers a request for the protocol; false when it is for something else. */
export const answering =
  (endpoints: Record<string, Endpoint>, local: Local) =>
  (incoming: IncomingMessage, outgoing: ServerResponse): boolean => {
    const found = find(endpoints, incoming.url)
    if (!found) return false
    const [endpoint, path] = found
    answer(incoming, endpoint, path, local)
      .then((response) => {
        dropRest(incoming)
        return send(response, incoming, outgoing)
      })
      // Whoever called has gone, or the answer broke off half-way: nothing is left to say.
      .catch(() => outgoing.destroy())
    return true
  }

/** A browser reads its answer only when all is sent: whoever picked too large a file would wait for the refusal. */
function dropRest(incoming: IncomingMessage) {
  if (incoming.headers['content-length'] && !incoming.complete) incoming.removeAllListeners('data').resume()
}

/** Hands a web socket over to the part that it is for; false when there is none. */
export const upgrading =
  (upgrades: Record<string, Upgrade>) =>
  (incoming: IncomingMessage, socket: Duplex, head: Buffer): boolean => {
    const found = find(upgrades, incoming.url)
    found?.[0](incoming, socket, head)
    return found !== undefined
  }

async function answer(incoming: IncomingMessage, endpoint: Endpoint, path: string, local: Local) {
  if (incoming.method === 'OPTIONS') {
    const headers = incoming.headers['access-control-request-headers'] ?? ''
    const allowed = { 'access-control-allow-headers': headers, 'access-control-allow-methods': '*' }
    return new Response(null, { status: 204, headers: { ...allowed, 'access-control-max-age': '86400' } })
  }
  const request = toRequest(incoming, local.origin)
  try {
    refuseWithoutKey(request)
    return await endpoint(request, path, callerOf(request, local), local)
  } catch (error) {
    if (error instanceof Refusal) return json(error.body, error.status)
    if (isDiskFull(error)) {
      const said = { message: DISK_IS_FULL, msg: DISK_IS_FULL }
      return json({ code: '53100', ...said }, 507)
    }
    if (error instanceof URIError) return json({ code: '400', message: 'The address cannot be read' }, 400)
    console.error(`${incoming.method} ${incoming.url?.split('?', 1)[0]} failed:`, error)
    return json({ code: '500', message: 'Internal Server Error' }, 500)
  }
}

/** Files and functions open without one. */
const NEEDS_KEY = /^\/(rest|auth)\/v1\//

/** Only what a hosted project's gateway would let through. */
function refuseWithoutKey({ headers, url }: Request) {
  const { pathname, searchParams } = new URL(url)
  if (!NEEDS_KEY.test(pathname) || headers.has('apikey') || searchParams.has('apikey')) return
  const hint = 'No `apikey` request header or url param was found.'
  throw new Refusal(401, { message: 'No API key found in request', hint })
}

function callerOf({ headers, url }: Request, local: Local): Caller {
  const token = headers.get('authorization')?.replace(/^Bearer /i, '') ?? headers.get('apikey') ?? ''
  const { pathname } = new URL(url)
  try {
    return callerWith(token, local)
  } catch (error) {
    // Some functions ask for no session, and so look at none.
    if (pathname.startsWith('/functions/')) return SIGNED_OUT
    throw refusedBy(pathname, error)
  }
}

function toRequest(incoming: IncomingMessage, origin: string): Request {
  const { method = 'GET', url, headers } = incoming
  const hasBody = method !== 'GET' && method !== 'HEAD'
  return new Request(origin + url, {
    method,
    // A hosted project's gateway says so too, and nobody else can.
    headers: { ...(headers as Record<string, string>), 'cf-connecting-ip': addressOf(incoming) },
    ...(hasBody && { body: Readable.toWeb(incoming) as ReadableStream, duplex: 'half' }),
  } as RequestInit)
}

const addressOf = ({ socket }: IncomingMessage) => socket.remoteAddress?.replace('::ffff:', '') ?? ''

/** Where compressing starts to save more than it costs. */
const WORTH_COMPRESSING = 2000

async function send(response: Response, { headers: asked }: IncomingMessage, outgoing: ServerResponse) {
  const headers = { ...HEADERS, ...Object.fromEntries(response.headers) }
  if (response.headers.get('content-type') !== 'application/json') {
    outgoing.writeHead(response.status, headers)
    return response.body ? pipeline(Readable.fromWeb(response.body as NodeStream), outgoing) : outgoing.end()
  }
  const body = Buffer.from(await response.arrayBuffer())
  if (body.byteLength < WORTH_COMPRESSING || !asked['accept-encoding']?.includes('gzip')) {
    return outgoing.writeHead(response.status, { ...headers, 'content-length': body.byteLength }).end(body)
  }
  // The highest levels take twice the time for a twentieth less.
  const small = await promisify(gzip)(body, { level: 3 })
  const encoded = { 'content-encoding': 'gzip', 'content-length': small.byteLength }
  return outgoing.writeHead(response.status, { ...headers, ...encoded }).end(small)
}
