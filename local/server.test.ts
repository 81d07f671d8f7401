/*
 * Sends plain HTTP requests to a running test server and checks what surrounds the endpoints:
 * compression, headers for other origins, and refusals. The tests share one server, so a request
 * that brought it down would also fail those after it.
 */
import { once } from 'node:events'
import { request } from 'node:http'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type TestServer, openTestServer } from './testServer.ts'

let server: TestServer

beforeAll(async () => {
  // A hundred texts of 50 characters make over 5,000 bytes of JSON, well past the 2,000 from which
  // `send` compresses, and so repetitive that a tenth of the size is within reach.
  server = await openTestServer(`
    create function long_list() returns json language sql as
      $$ select json_agg(repeat('word ', 10)) from generate_series(1, 100) $$;
  `)
})
afterAll(() => server.close())

const post = (path: string, body: BodyInit, headers: Record<string, string> = {}) =>
  fetch(server.origin + path, { method: 'POST', body, headers: { apikey: 'sb_publishable_x', ...headers } })

test('long answers travel compressed and are kept nowhere', async () => {
  // `fetch` asks for gzip by itself, so the plain answer has to be requested by name. It also
  // unpacks what it receives, which lets both bodies be compared as JSON.
  const plain = await post('/rest/v1/rpc/long_list', '{}', { 'accept-encoding': 'identity' })
  const small = await post('/rest/v1/rpc/long_list', '{}')
  expect(small.headers.get('content-encoding')).toBe('gzip')
  expect(small.headers.get('cache-control')).toBe('no-store')
  expect(Number(small.headers.get('content-length'))).toBeLessThan(
    Number(plain.headers.get('content-length')) / 10,
  )
  expect(await small.json()).toEqual(await plain.json())
})

test('a page of another origin may call and read what is told about the rows', async () => {
  const headers = {
    origin: 'https://localhost',
    'access-control-request-headers': 'apikey, prefer, x-client-info',
  }
  // Carries no key, as a browser's preflight would not: OPTIONS is answered before the key is
  // looked for.
  const asked = await fetch(`${server.origin}/rest/v1/x`, { method: 'OPTIONS', headers })
  expect(asked.status).toBe(204)
  expect(asked.headers.get('access-control-allow-headers')).toBe(headers['access-control-request-headers'])
  expect((await post('/auth/v1/token', '{}')).headers.get('access-control-expose-headers')).toBe('*')
})

test.each([
  ['a body beyond all measure', '/rest/v1/rpc/long_list', 'x'.repeat(11 * 1024 * 1024), 413],
  ['one that signs in', '/auth/v1/token?grant_type=password', 'x'.repeat(11 * 1024 * 1024), 413],
  ['what is no JSON', '/rest/v1/rpc/long_list', '{"a":', 400],
  ['a text without an end', '/rest/v1/rpc/long_list', `"${'\\"'.repeat(4_000_000)}`, 400],
  ['JSON nested without end', '/rest/v1/rpc/long_list', '['.repeat(1e6) + ']'.repeat(1e6), 400],
  ['JSON that is no object', '/auth/v1/token?grant_type=password', 'null', 400],
  ['an address that cannot be read', '/rest/v1/%zz', '{}', 400],
  ['a mail from outside', '/mails', '{"to": "a@b.c", "subject": "", "text": ""}', 403],
])('%s is refused, and the next request is answered', async (_, path, body, status) => {
  expect((await post(path, body)).status).toBe(status)
  expect((await post('/rest/v1/rpc/long_list', '{}')).status).toBe(200)
})

test('what is refused for its size is taken to its end, since browsers read no answer before', async () => {
  const length = 30 * 1024 * 1024
  const sending = request(`${server.origin}/rest/v1/rpc/long_list`, {
    method: 'POST',
    headers: { 'content-length': length },
  })
  sending.end(Buffer.alloc(length))
  // `finish` comes once the whole body has been handed to the system. 30 MiB do not fit into the
  // socket's buffers, so a server that stopped reading would leave this waiting.
  await once(sending, 'finish')
})
