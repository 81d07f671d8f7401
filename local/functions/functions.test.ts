import { FunctionsHttpError } from '@supabase/supabase-js'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type { Handler } from '../../supabase/functions/shared/settings.ts'
import { ENDPOINTS } from '../endpoints.ts'
import { type TestServer, openTestServer } from '../testServer.ts'
import { functions, serveFunctions } from './endpoint.ts'

const HANDLERS: Record<string, Handler> = {
  greet: async (request, { SUPABASE_URL }) => {
    const { name } = (await request.json()) as { name: string }
    return Response.json({ greeting: `Hello ${name} at ${SUPABASE_URL}` })
  },
  refuse: async () => Response.json({ error: { message: 'A VALID EMAIL IS REQUIRED' } }, { status: 400 }),
  crash: async (request, { SUPABASE_SECRET_KEYS }) => {
    throw new Error(`No answer for ${request.headers.get('authorization')} with ${SUPABASE_SECRET_KEYS}`)
  },
  hang: () => new Promise(() => {}),
}

const CONFIG = `
[functions.refuse]
# Nobody needs an account to be refused.
verify_jwt = false

[functions.greet]
verify_jwt = true`

let server: TestServer
beforeAll(async () => {
  const loading = Object.entries(HANDLERS).map(([name, handler]) => [
    `../../supabase/functions/${name}/handler.ts`,
    async () => ({ handler }),
  ])
  ENDPOINTS['/functions/v1'] = serveFunctions(Object.fromEntries(loading), CONFIG, 500)
  server = await openTestServer('')
})
afterAll(() => {
  ENDPOINTS['/functions/v1'] = functions
  return server.close()
})

const member = () => server.device(server.tokenOf(crypto.randomUUID()))

/** What the application reads of a failure. */
async function failureOf(device: ReturnType<typeof member>, name: string) {
  const { error } = await device.functions.invoke(name, { body: { name: 'منى' } })
  expect(error).toBeInstanceOf(FunctionsHttpError)
  const response = (error as FunctionsHttpError).context as Response
  return { status: response.status, body: await response.json() }
}

test('answers a member with what the function needs to know', async () => {
  const { data, error } = await member().functions.invoke('greet', { body: { name: 'منى' } })
  expect(error).toBeNull()
  expect(data).toEqual({ greeting: `Hello منى at ${server.origin}` })
})

test('asks for a session unless the function works without one', async () => {
  expect(await failureOf(server.device(), 'greet')).toMatchObject({ status: 401 })
  expect(await failureOf(server.device(), 'crash')).toMatchObject({ status: 401 })
  expect(await failureOf(server.device(), 'refuse')).toEqual({
    status: 400,
    body: { error: { message: 'A VALID EMAIL IS REQUIRED' } },
  })
})

test.each(['missing', '..%2fshared', '__proto__', ''])('knows no function named "%s"', async (name) => {
  expect(await failureOf(member(), name)).toMatchObject({ status: 404 })
})

test('says that a function crashed, and logs no secret of it', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(await failureOf(member(), 'crash')).toMatchObject({ status: 500 })
  expect(log.mock.lastCall?.[0]).toMatch(
    /The function crash failed: Error: No answer for Bearer … with {"default":"…"}/,
  )
  log.mockRestore()
})

test('gives up on a function that never answers', async () => {
  expect(await failureOf(member(), 'hang')).toMatchObject({ status: 504 })
})
