/*
 * Tries the accounts endpoints, mostly through the client library, against one test server that
 * all tests share. Tests open accounts with `project`, which holds the service key, and then act
 * through fresh devices. Because the server and its database stay the same throughout, each new
 * account gets its own email, so that one test's sessions and guesses do not count against the
 * account of another. Mails are read back from the server's folder.
 */
import type { SupabaseClient } from '@supabase/supabase-js'
import { readFile, readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { type TestServer, openTestServer } from '../testServer.ts'
import { type Claims, signToken } from '../tokens.ts'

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

/** Lets time pass for what was renewed. */
const longAgo = () =>
  server.database.postgres.exec(
    `update auth.refresh_tokens set updated_at = updated_at - interval '1 minute'`,
  )

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url')
const claimsOf = (token: string): Claims =>
  JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString())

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

// The emails are functions because this table is built before `beforeAll` has started the server,
// when no account can be opened yet.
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
  // Of 12 guesses sent at once, the first ten are told that the password is wrong, and the last
  // two are turned away without that answer.
  expect(guesses.map(({ error }) => error?.status)).toEqual([...Array(10).fill(400), 429, 429])
  // Even the right password is refused now; otherwise someone guessing would still learn which one
  // fits.
  expect((await guess(PASSWORD)).error?.code).toBe('over_request_rate_limit')
  await signedIn(await open())
})

/**
 * A new device each time, so that only the token given decides, and not a session the client has
 * kept.
 */
const renew = (token: string) => server.device().auth.refreshSession({ refresh_token: token })

describe('a session', () => {
  test('lives on in two tabs that renew at once, and when an answer was lost', async () => {
    const { session } = await signedIn(await open())
    const tabs = await Promise.all([renew(session.refresh_token), renew(session.refresh_token)])
    const tokens = tabs.map(({ data }) => data.session!.refresh_token)
    expect(tokens[0]).toBe(tokens[1])
    await longAgo()
    // For the database the first renewal is over a minute old by now, but the token it gave out
    // has not been used, so the same one is handed out again.
    expect((await renew(session.refresh_token)).data.session?.refresh_token).toBe(tokens[0])
    expect((await renew(tokens[0]!)).error).toBeNull()
  })

  test('ends for everyone when an old renewal comes back', async () => {
    const { session } = await signedIn(await open())
    const second = (await renew(session.refresh_token)).data.session!
    const third = (await renew(second.refresh_token)).data.session!
    // Here the second token has been used as well, so the first one coming back cannot be
    // explained by a lost answer. The loop sends it first, and after that even the newest token is
    // refused.
    await longAgo()
    for (const token of [session.refresh_token, third.refresh_token]) {
      expect((await renew(token)).error).toMatchObject({ status: 400, code: 'refresh_token_not_found' })
    }
  })

  // Each pair tells whether the session that signs out, and then the other one, can still be
  // renewed.
  test.each([
    ['local', [false, true]],
    ['others', [true, false]],
    ['global', [false, false]],
  ] as const)('ends with a sign-out: %s', async (scope, alive) => {
    const email = await open()
    const here = await signedIn(email)
    const there = await signedIn(email)
    await here.device.auth.signOut({ scope })
    const after = await Promise.all([here, there].map(({ session }) => renew(session.refresh_token)))
    expect(after.map(({ error }) => error === null)).toEqual(alive)
  })

  // Each entry makes a token that must fail for one reason. For example, the claims are swapped
  // while the old signature stays, or `exp` lies one second in the past.
  test.each<[string, (token: string) => string]>([
    ['of another secret', (token) => signToken(claimsOf(token), 'another secret')],
    [
      'that has ended',
      (token) => signToken({ ...claimsOf(token), exp: Date.now() / 1000 - 1 }, server.secret),
    ],
    [
      'with other claims',
      (token) => token.replace(/\.[^.]+\./, `.${encode({ ...claimsOf(token), sub: 'x' })}.`),
    ],
    ['that wants no signature', (token) => `${encode({ alg: 'none' })}.${token.split('.')[1]}.`],
    ['that is none', () => 'a.b.c'],
  ])('is not opened by a token %s', async (_, forge) => {
    const { session } = await signedIn(await open())
    const headers = { apikey: 'sb_publishable_x', authorization: `Bearer ${forge(session.access_token)}` }
    const paths = ['/auth/v1/user', '/rest/v1/roles', '/storage/v1/object/x/y']
    const answers = await Promise.all(paths.map((path) => fetch(server.origin + path, { headers })))
    // The three services refuse the same token with different statuses, listed here in the order
    // of the paths.
    expect(answers.map(({ status }) => status)).toEqual([403, 401, 400])
  })
})

const forget = (email: string, redirectTo = `${server.origin}/reset-password`) =>
  server.device().auth.resetPasswordForEmail(email, { redirectTo })

/** Where the link in the last mail to this person leads, and what redeems it. */
async function readLink(email: string) {
  const folder = join(server.folder, 'mails')
  const mails = await Promise.all(
    (await readdir(folder)).toSorted().map((name) => readFile(join(folder, name), 'utf8')),
  )
  // `findLast` finds the newest mail only as long as the file names sort in the order of sending.
  const link = mails.findLast((mail) => mail.startsWith(`To: ${email}\n`))!.match(/http\S+/)![0]
  // A link ending in `/reset-password#token_hash=abc` is cut into the address before the mark and
  // `abc`.
  const [address, token_hash = ''] = link.split('#token_hash=')
  return { address, redeemed: { type: 'recovery', token_hash } as const }
}

describe('a forgotten password', () => {
  test('is replaced through the link, once, which ends the other sessions', async () => {
    const email = await open()
    const before = await signedIn(email)
    expect((await forget(email)).error).toBeNull()
    const { address, redeemed } = await readLink(email)
    expect(address).toBe(`${server.origin}/reset-password`)

    const device = server.device()
    expect((await device.auth.verifyOtp(redeemed)).error).toBeNull()
    // Nine characters, one fewer than needed. The refusal must leave the link's session usable, as
    // the next step changes the password with it.
    expect((await device.auth.updateUser({ password: 'too short' })).error).toMatchObject({
      code: 'weak_password',
      message: 'Password should be at least 10 characters.',
    })
    expect((await device.auth.updateUser({ password: 'ten letters' })).error).toBeNull()
    // The session that set the password goes on, while the one from before the reset has ended.
    expect((await device.auth.refreshSession()).error).toBeNull()
    expect((await before.device.auth.refreshSession()).error).not.toBeNull()
    await signedIn(email, 'ten letters')
    expect((await server.device().auth.verifyOtp(redeemed)).error?.code).toBe('otp_expired')
  })

  test('sends nobody elsewhere', async () => {
    const email = await open()
    for (const elsewhere of [
      'https://evil.example/reset-password',
      'http://127.0.0.1:1/',
      'javascript:alert(1)',
      '//x',
    ]) {
      await forget(email, elsewhere)
      // An address that is not the server's own is replaced by its start page; the mail is sent
      // all the same.
      expect((await readLink(email)).address).toBe(`${server.origin}/`)
    }
  })
})

async function answerTo(ask: () => PromiseLike<{ error: unknown }>) {
  const start = performance.now()
  const { error } = await ask()
  return { time: performance.now() - start, error }
}

test.each<[string, (email: string) => PromiseLike<{ error: unknown }>]>([
  ['a sign-in', (email) => server.device().auth.signInWithPassword({ email, password: 'not my password' })],
  ['a forgotten password', (email) => forget(email)],
])('%s tells nobody who has an account, not even by the time it takes', async (_, ask) => {
  const email = await open()
  // The quickest of each, asked in turn: whatever else the machine does can hold up one of them, but not each time.
  let [known, unknown] = [Infinity, Infinity]
  // With 80 against 50 ms the ratio is 1.6 and passes; 120 against 50 gives 2.4 and does not.
  // Before the first round it is `Infinity / Infinity`, which is `NaN` and fails both comparisons.
  const areAlike = () => known / unknown > 0.5 && known / unknown < 2
  // At least three rounds are run, and up to 30 while the two still differ.
  for (let round = 0; round < 3 || (round < 30 && !areAlike()); round += 1) {
    const ours = await answerTo(() => ask(email))
    const strange = await answerTo(() => ask('nobody@site.example'))
    expect(ours.error).toEqual(strange.error)
    known = Math.min(known, ours.time)
    unknown = Math.min(unknown, strange.time)
  }
  expect(areAlike(), `${known} against ${unknown} ms`).toBe(true)
})

test('only our own functions open accounts', async () => {
  const { device } = await signedIn(await open())
  const mine = { email: 'mine@site.example', password: PASSWORD }
  // Neither a device without a session nor a signed-in person has the service role that
  // `createUser` asks for.
  for (const stranger of [server.device(), device]) {
    expect((await stranger.auth.signUp(mine)).error).not.toBeNull()
    expect((await stranger.auth.admin.createUser(mine)).error?.status).toBe(403)
  }
  const email = await open()
  expect((await project.auth.admin.createUser({ email, password: PASSWORD })).error?.code).toBe(
    'email_exists',
  )
})
