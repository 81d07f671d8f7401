import type { SupabaseClient } from '@supabase/supabase-js'
import { readFile, readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type TestServer, openTestServer } from '../testServer.ts'
import { signToken } from '../tokens.ts'

let server: TestServer
let project: SupabaseClient

beforeAll(async () => {
  server = await openTestServer('')
  project = server.device(server.serviceKey)
})
afterAll(() => server.close())

const PASSWORD = 'كلمة سر طويلة 1'
let people = 0

/** A new person's account. */
async function open(password = PASSWORD) {
  const email = `person${(people += 1)}@site.example`
  const { error } = await project.auth.admin.createUser({ email, password, email_confirm: true })
  expect(error).toBeNull()
  return email
}

async function signedIn(email: string, password = PASSWORD) {
  const device = server.device()
  const { data, error } = await device.auth.signInWithPassword({ email, password })
  expect(error).toBeNull()
  return { device, session: data.session! }
}

test('signs in with the email in any case, and tells who is calling', async () => {
  const email = await open()
  const { device } = await signedIn(email.toUpperCase())
  const { data } = await device.auth.getUser()
  expect(data.user).toMatchObject({ email, role: 'authenticated' })
})

test.each([
  ['a wrong password', () => open(), 'not my password'],
  ['an email without account', async () => 'nobody@site.example', PASSWORD],
  ['SQL', async () => `' or 1=1 --`, `' or 1=1 --`],
  ['what the database cannot hold', async () => 'a\0b', '\0'],
])('refuses %s with the same words', async (_, email, password) => {
  const { error } = await server.device().auth.signInWithPassword({ email: await email(), password })
  expect(error).toMatchObject({
    status: 400,
    code: 'invalid_credentials',
    message: 'Invalid login credentials',
  })
})

test('stops guessing at one account, from one address, and nobody else', async () => {
  const email = await open()
  const guess = (password: string) => server.device().auth.signInWithPassword({ email, password })
  const guesses = await Promise.all(Array.from({ length: 12 }, (_, index) => guess(`guess ${index}`)))
  expect(guesses.map(({ error }) => error?.status)).toEqual([...Array(10).fill(400), 429, 429])
  expect((await guess(PASSWORD)).error?.code).toBe('over_request_rate_limit')
  await signedIn(await open())
})
