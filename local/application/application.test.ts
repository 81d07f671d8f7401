import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { type IncomingHttpHeaders, createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { brotliDecompressSync, gunzipSync } from 'node:zlib'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { serveApplication } from './files.ts'
import { SECURITY_HEADERS } from './security.ts'

const SCRIPT = 'console.log("a page")\n'.repeat(100)
const server = createServer()
let folder: string

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'application-'))
  await mkdir(join(folder, 'app/built'), { recursive: true })
  await writeFile(join(folder, 'secret.txt'), 'not for you')
  await writeFile(join(folder, 'app/index.html'), '<title>the page</title>')
  await writeFile(join(folder, 'app/built/page-1a2b.js'), SCRIPT)
  const application = serveApplication(join(folder, 'app'))
  server.on('request', (incoming, outgoing) => void application(incoming, outgoing))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
})
afterAll(async () => {
  server.close()
  await rm(folder, { recursive: true })
})

/** Sends the path as it stands, which browsers and `fetch` would tidy first. */
const ask = (path: string, headers: Record<string, string> = {}, method = 'GET') =>
  new Promise<{ status?: number; headers: IncomingHttpHeaders; body: Buffer }>((resolve, reject) => {
    const { port } = server.address() as AddressInfo
    request({ port, path, headers, method }, (response) => {
      const chunks: Buffer[] = []
      response.on('data', (chunk: Buffer) => chunks.push(chunk))
      response.on('end', () =>
        resolve({ status: response.statusCode, headers: response.headers, body: Buffer.concat(chunks) }),
      )
    })
      .on('error', reject)
      .end()
  })

test.each([
  ['br, gzip', 'br', brotliDecompressSync],
  ['gzip', 'gzip', gunzipSync],
  ['', undefined, (body: Buffer) => body],
])(
  'a script travels compressed for whoever accepts "%s", and is kept for good',
  async (accepted, encoding, read) => {
    const { headers, body } = await ask('/built/page-1a2b.js', { 'accept-encoding': accepted })
    expect(headers).toMatchObject({
      'content-type': expect.stringContaining('javascript'),
      vary: 'accept-encoding',
    })
    expect(headers['content-encoding']).toBe(encoding)
    expect(headers['cache-control']).toContain('immutable')
    expect(read(body).toString()).toBe(SCRIPT)
  },
)

test('a deep link answers the page, which is asked for again each time', async () => {
  const { status, headers, body } = await ask('/assets/7?focus=1')
  expect([status, body.toString()]).toEqual([200, '<title>the page</title>'])
  expect(headers).toMatchObject({ 'cache-control': 'no-cache', 'referrer-policy': 'no-referrer' })
  expect(headers['content-security-policy']).toContain("frame-ancestors 'none'")
  expect((await ask('/', { 'if-none-match': headers.etag! })).status).toBe(304)
})

test('the README has a host send the same headers, with the addresses of its project', async () => {
  const readme = await readFile('README.md', 'utf8')
  const [lines] = readme.match(/content-security-policy: [^`]*/)!
  const wanted = lines
    .replaceAll(/ \w+:\/\/….supabase.co/g, '')
    .trim()
    .split(/\n\s*/)
    // Browsers take it from encrypted addresses only, and `npm start` has none.
    .filter((line) => !line.startsWith('strict-transport-security'))
  const { headers } = await ask('/')
  expect(wanted).toEqual(Object.entries(SECURITY_HEADERS).map((header) => header.join(': ')))
  expect(headers).toMatchObject(SECURITY_HEADERS)
})

test.each([
  '/../secret.txt',
  '/built/../../secret.txt',
  '/%2e%2e/secret.txt',
  '/built/..%2f..%2fsecret.txt',
  '/..\\\\secret.txt',
  '//secret.txt',
  '/built/%00',
  '/built/old-9z8y.js',
])('nothing but the application is served: %s', async (path) => {
  const { status, body } = await ask(path)
  expect([200, 404]).toContain(status)
  expect(body.toString()).toBe(path.startsWith('/built/') ? '' : '<title>the page</title>')
})
