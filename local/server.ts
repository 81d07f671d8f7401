import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { ReadableStream as NodeStream } from 'node:stream/web'
import { type Endpoint, type Local, type Upgrade, json } from './http.ts'
import { TokenRefused, callerWith } from './tokens.ts'

/** What the server is made of. A prefix is the start of a path, such as `/rest/v1`. */
export interface Parts {
  endpoints: Record<string, Endpoint>
  upgrades: Record<string, Upgrade>
  /** Answers every other path. */
  application: (incoming: IncomingMessage, outgoing: ServerResponse) => void
}

/** Pages of other origins, such as the phone shell's own, call with a token and never with a cookie. */
const FOR_OTHER_ORIGINS = { 'access-control-allow-origin': '*', 'access-control-expose-headers': '*' }

/** The part that answers this address, and the path that follows its prefix. */
function find<T>(parts: Record<string, T>, address: string | undefined): [T, string] | undefined {
  const path = address?.split('?', 1)[0] ?? ''
  const prefix = Object.keys(parts).find((start) => path === start || path.startsWith(`${start}/`))
  return prefix === undefined ? undefined : [parts[prefix]!, path.slice(prefix.length)]
}

/** Answers requests once `listen` has given it an address. */
export function createLocalServer(local: Local, { endpoints, upgrades, application }: Parts): Server {
  const server = createServer((incoming, outgoing) => {
    const found = find(endpoints, incoming.url)
    if (!found) return application(incoming, outgoing)
    const [endpoint, path] = found
    answer(incoming, endpoint, path, local)
      .then((response) => send(response, outgoing))
      // Whoever called has gone, or the answer broke off half-way: nothing is left to say.
      .catch(() => outgoing.destroy())
  })
  return server.on('upgrade', (incoming: IncomingMessage, socket, head) => {
    const found = find(upgrades, incoming.url)
    if (found) found[0](incoming, socket, head)
    else socket.destroy()
  })
}

async function answer(incoming: IncomingMessage, endpoint: Endpoint, path: string, local: Local) {
  if (incoming.method === 'OPTIONS') {
    const headers = incoming.headers['access-control-request-headers'] ?? ''
    const allowed = { 'access-control-allow-headers': headers, 'access-control-allow-methods': '*' }
    return new Response(null, { status: 204, headers: { ...allowed, 'access-control-max-age': '86400' } })
  }
  try {
    const request = toRequest(incoming, local.origin)
    return await endpoint(request, path, callerWith(tokenOf(request), local), local)
  } catch (error) {
    if (error instanceof TokenRefused) {
      return json({ code: 'PGRST301', message: error.message, details: null, hint: null }, 401)
    }
    console.error(`${incoming.method} ${incoming.url?.split('?', 1)[0]} failed:`, error)
    return json({ code: '500', message: 'Internal Server Error' }, 500)
  }
}

const tokenOf = ({ headers }: Request) =>
  headers.get('authorization')?.replace(/^Bearer /i, '') ?? headers.get('apikey') ?? ''

function toRequest(incoming: IncomingMessage, origin: string): Request {
  const { method = 'GET', url, headers } = incoming
  const hasBody = method !== 'GET' && method !== 'HEAD'
  return new Request(origin + url, {
    method,
    headers: headers as Record<string, string>,
    ...(hasBody && { body: Readable.toWeb(incoming) as ReadableStream, duplex: 'half' }),
  } as RequestInit)
}

async function send(response: Response, outgoing: ServerResponse) {
  outgoing.writeHead(response.status, { ...FOR_OTHER_ORIGINS, ...Object.fromEntries(response.headers) })
  if (response.body) await pipeline(Readable.fromWeb(response.body as NodeStream), outgoing)
  else outgoing.end()
}

/** Answers the port, which port 0 leaves to the machine. */
export const listen = (server: Server, host: string, port: number) =>
  new Promise<number>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, host, () => resolve((server.address() as AddressInfo).port))
  })
