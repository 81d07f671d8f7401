import { createHash } from 'node:crypto'
import { readFileSync, readdirSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join, sep } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import { typeOf } from '../fileTypes.ts'
import { SECURITY_HEADERS } from './security.ts'

/** Formats that are not compressed already. */
const COMPRESSIBLE = /text|json|svg|wasm|icon/

const ENCODINGS = {
  br: (content: Buffer) =>
    promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } }),
  gzip: promisify(gzip) as (content: Buffer) => Promise<Buffer>,
}

class ServedFile {
  readonly headers: Record<string, string>
  private readonly encoded = new Map<string, Promise<Buffer>>()

  constructor(
    path: string,
    private readonly content: Buffer,
  ) {
    const type = typeOf(path)
    // The build puts a hash of the content into the names of these, so what a name means never changes.
    const isForever = path.startsWith('/built/')
    this.headers = {
      ...SECURITY_HEADERS,
      'content-type': type,
      'cache-control': isForever ? 'public, max-age=31536000, immutable' : 'no-cache',
      etag: `"${createHash('sha256').update(content).digest('base64url').slice(0, 22)}"`,
      ...(COMPRESSIBLE.test(type) && { vary: 'accept-encoding' }),
    }
  }

  /** Compressed at the first request for it. */
  async bodyFor(accepted = ''): Promise<{ body: Buffer; encoding?: string }> {
    const encoding = (['br', 'gzip'] as const).find((name) => accepted.includes(name))
    if (!encoding || !this.headers.vary) return { body: this.content }
    const body = this.encoded.get(encoding) ?? ENCODINGS[encoding](this.content)
    this.encoded.set(encoding, body)
    return { body: await body, encoding }
  }
}

/** Everything is read once: a request can name nothing else, and a new build does not disturb who is using this one. */
function readFiles(folder: string): Map<string, ServedFile> {
  const entries = readdirSync(folder, { recursive: true, withFileTypes: true }).filter((entry) =>
    entry.isFile(),
  )
  return new Map(
    entries.map(({ parentPath, name }) => {
      const file = join(parentPath, name)
      const path = file.slice(folder.length).replaceAll(sep, '/')
      return [path, new ServedFile(path, readFileSync(file))]
    }),
  )
}

/** Serves the built application. What names no file is a page of it, which the application itself finds. */
export function serveApplication(folder: string) {
  const files = readFiles(folder)
  const page = files.get('/index.html')!

  return async ({ method, url = '/', headers }: IncomingMessage, outgoing: ServerResponse) => {
    if (method !== 'GET' && method !== 'HEAD') return outgoing.writeHead(405, { allow: 'GET, HEAD' }).end()
    const path = url.split('?', 1)[0]!
    const file = files.get(path) ?? (path.startsWith('/built/') ? undefined : page)
    if (!file) return outgoing.writeHead(404, SECURITY_HEADERS).end()
    if (headers['if-none-match'] === file.headers.etag) return outgoing.writeHead(304, file.headers).end()
    const { body, encoding } = await file.bodyFor(headers['accept-encoding']?.toString())
    outgoing.writeHead(200, {
      ...file.headers,
      'content-length': body.byteLength,
      ...(encoding && { 'content-encoding': encoding }),
    })
    return outgoing.end(method === 'HEAD' ? undefined : body)
  }
}
