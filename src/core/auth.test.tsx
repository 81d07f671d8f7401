/*
 * Runs the real `AuthProvider` against a stubbed network and a fake clock, and checks whom the app
 * takes for signed in. Most tests store a session, say what each address answers, start the
 * provider and let time pass. Changing the `answers` object afterwards changes what later requests
 * get, which is how a test plays a backend that fails, recovers or ends a session.
 */
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, lookAtTabAgain, sessionOf, unreached } from '@/testing/answering'
import { AuthProvider, useAuth } from './auth'
import { authService } from './authService'
import { backendClient, SESSION_KEY } from './backendClient'

const USERS = '/rest/v1/users'
const WHOAMI = '/rest/v1/rpc/whoami_norva_site_safety_portal'
const TOKEN = '/auth/v1/token'
const LOGOUT = '/auth/v1/logout'

/**
 * Never settles, so whoever waits for it goes on only by a time limit of their own.
 */
const silence = () => new Promise(() => {})
/**
 * Gives a function, so that the delay starts with the request and not when the answers are written
 * down: `slowly(SARA, 30)` resolves 30,000 ms after it is called.
 */
const slowly =
  (answer: unknown, seconds = 1) =>
  () =>
    new Promise((resolve) => setTimeout(resolve, seconds * 1000, answer))
const gateway = new Response('<html>Bad gateway</html>', { status: 502 })

/**
 * A row as the backend gives it. In the profile, the name in `organizations` becomes
 * `organizationName`, and `roles: null` becomes an empty `roleKey`.
 */
const SARA = {
  id: 'u1',
  organization_id: 'o1',
  email: 'sara@demo.example',
  full_name: 'Sara',
  status: 'active',
  is_owner: false,
  avatar_url: null,
  roles: null,
  organizations: [{ name: 'Nile Gate' }],
}

const deactivated = Response.json({ message: 'NO', hint: 'DEACTIVATED' }, { status: 400 })

beforeEach(() => void vi.useFakeTimers())

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

/**
 * One second is enough for `getSession`, which looks a second time after 250 ms when it finds no
 * session; `loading` ends only after that.
 */
async function start(seconds = 1) {
  const { result } = renderHook(useAuth, { wrapper: AuthProvider })
  await wait(seconds)
  return result
}

/**
 * With the one second of `start` this makes 21, short of the 60 after which the provider looks by
 * itself.
 */
async function lookAgain() {
  lookAtTabAgain()
  await wait(20)
}

test('without a session nobody is signed in, and nothing is asked', async () => {
  const asked = answerRequests({})
  const auth = await start()
  expect(auth.current).toMatchObject({
    loading: false,
    isAuthenticated: false,
    profile: null,
    identityReady: true,
  })
  expect(asked).toEqual([])
})

test.each([
  ['staff', { [USERS]: SARA }, { fullName: 'Sara', organizationName: 'Nile Gate', roleKey: '' }, null],
  ['a contractor', { [WHOAMI]: { fullName: 'Yusuf' } }, null, { fullName: 'Yusuf' }],
  ['nobody known', {}, null, null],
])('a kept session can be of %s', async (_, answers, profile, portal) => {
  keepSession('account')
  answerRequests(answers)
  const auth = await start()
  expect(auth.current).toMatchObject({ loading: false, isAuthenticated: true, identityReady: true })
  expect(auth.current.profile).toEqual(profile && expect.objectContaining(profile))
  expect(auth.current.portal).toEqual(portal)
})

test.each([
  ['a lost request', unreached, unreached, 'Sara'],
  ["a gateway's page", gateway, gateway, 'Sara'],
  ['one answer of two', unreached, null, 'Sara'],
  ['a new name', { ...SARA, full_name: 'Sara Fouad' }, null, 'Sara Fouad'],
  ['the answer that there is no profile', null, null, undefined],
])('looking again and getting %s', async (_, user, identity, expected) => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: SARA }
  answerRequests(answers)
  const auth = await start()
  // A failed look tells nothing, so the known profile stays, even when only one of the two
  // requests failed. Only when both answer with null is the profile taken away.
  Object.assign(answers, { [USERS]: user, [WHOAMI]: identity })
  await lookAgain()
  expect(auth.current.profile?.fullName).toBe(expected)
  expect(auth.current).toMatchObject({ isAuthenticated: true, identityReady: true })
})

test.each([
  ['has been deactivated', { [WHOAMI]: deactivated }, 'DEACTIVATED', false],
  ['cannot be looked up', { [USERS]: unreached, [WHOAMI]: unreached }, null, true],
])('whoever reloads and %s is told %3$s, and is still signed in: %4$s', async (_, found, ended, stays) => {
  keepSession('account')
  const answers: Record<string, unknown> = found
  answerRequests(answers)
  const auth = await start(10)
  expect(auth.current).toMatchObject({ ended, isAuthenticated: stays, profile: null, loading: false })

  answers[USERS] = SARA
  // After a failed look the provider tries again 5 seconds later, so these 10 seconds include a
  // try that finds Sara. A deactivated account has been dropped, and nothing asks for it any more.
  await wait(10)
  expect(auth.current.profile?.fullName).toBe(stays ? 'Sara' : undefined)
})

test('a device that starts without a network knows whose it is, until somebody else signs in there', async () => {
  keepSession('account')
  answerRequests({ [USERS]: SARA })
  // This first start has a network and leaves Sara's identity on the device. `cleanup` unmounts
  // without signing out, so the next start can fall back on it.
  await start()
  cleanup()
  answerRequests({ [USERS]: unreached, [WHOAMI]: unreached })
  const auth = await start(10)
  expect(auth.current).toMatchObject({ identityReady: true, profile: { fullName: 'Sara' } })
  cleanup()
  // The kept identity belongs to the former account, so it must not be shown for this one.
  keepSession('the next person')
  const next = await start(10)
  expect(next.current).toMatchObject({ identityReady: true, profile: null })
})

test('whose session the backend ended meanwhile is told so', async () => {
  // The token ran out 10 seconds ago, so the client has to renew it and is refused. A session was
  // stored before and is gone afterwards: that is what sets `ended`.
  keepSession('account of last week', -10)
  answerRequests({
    [TOKEN]: new Response('{"code": "refresh_token_not_found", "message": "Not found"}', { status: 400 }),
  })
  const auth = await start()
  expect(auth.current).toMatchObject({ ended: 'EXPIRED', isAuthenticated: false })
})

test('whose session ends elsewhere while a page is open is told so', async () => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: SARA }
  answerRequests(answers)
  const auth = await start()
  expect(auth.current).toMatchObject({ isAuthenticated: true })
  // Its token still opens the backend, and finds nothing there.
  Object.assign(answers, {
    [USERS]: null,
    [WHOAMI]: null,
    '/auth/v1/user': Response.json({ error_code: 'session_not_found' }, { status: 403 }),
  })
  // The provider's timer fires 60 seconds after mounting, which is 59 seconds into this wait, and
  // leaves one second for the answers.
  await wait(60)
  expect(auth.current).toMatchObject({ ended: 'EXPIRED', isAuthenticated: false })
})

test('who holds a session that the backend does not know can sign in again', async () => {
  keepSession('account from before the records were deleted')
  const refused = Response.json({ message: 'No suitable key was found' }, { status: 401 })
  answerRequests({
    [USERS]: refused,
    [WHOAMI]: refused,
    [TOKEN]: Response.json({ code: 'refresh_token_not_found', message: 'Not found' }, { status: 400 }),
  })
  const auth = await start()
  expect(auth.current).toMatchObject({ isAuthenticated: false, loading: false })
})

test('of two answers the one that was asked for last holds, whichever comes first', async () => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: slowly(SARA) }
  answerRequests(answers)
  // After half a second the first answer, due after one, is still on its way. The refresh below
  // overtakes it, and the old name that arrives later is dropped because its turn is over.
  const auth = await start(0.5)
  answers[USERS] = { ...SARA, full_name: 'Sara Fouad' }
  void auth.current.refreshProfile()
  await wait(2)
  expect(auth.current.profile?.fullName).toBe('Sara Fouad')
})

test('another account never shows the profile of the one before', async () => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: SARA }
  answerRequests(answers)
  const auth = await start()
  answers[USERS] = answers[WHOAMI] = unreached
  keepSession('another account')
  // The change of account clears the profile before anything is loaded, so a failing backend
  // cannot leave Sara's name standing.
  await lookAgain()
  expect(auth.current).toMatchObject({ profile: null, isAuthenticated: true })
})

test('a renewed token asks for nothing but itself', async () => {
  keepSession('account')
  const asked = answerRequests({ [USERS]: SARA, [TOKEN]: () => sessionOf('account') })
  await start()
  void backendClient.getClient().auth.refreshSession()
  await wait(1)
  // One request for the user comes from the start and none from the renewal, since the identity is
  // known by then. The staff row also makes the second lookup needless.
  expect(asked).toEqual([USERS, TOKEN])
})

test.each([
  ['valid', 3600, 'Sara'],
  ['expired', -10, undefined],
])(
  'a backend that is silent does not keep whoever has a %s session waiting for ever',
  async (_, seconds, expected) => {
    keepSession('account', seconds)
    answerRequests({ [USERS]: slowly(SARA, 30), [TOKEN]: silence })
    // At 20 seconds the provider has stopped waiting, though the profile needs 30. The load itself
    // goes on, so by 40 seconds the name is there, unless the expired token is still waiting for
    // its renewal.
    const auth = await start(20)
    expect(auth.current).toMatchObject({ loading: false, isAuthenticated: true, identityReady: true })
    await wait(20)
    expect(auth.current.profile?.fullName).toBe(expected)
  },
)

test('whoever could not be told without a network is known when it returns', async () => {
  keepSession('account')
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const answers: Record<string, unknown> = { [USERS]: unreached, [WHOAMI]: unreached }
  answerRequests(answers)
  const auth = await start()
  expect(auth.current).toMatchObject({ loading: false, isAuthenticated: true, profile: null })

  answers[USERS] = SARA
  window.dispatchEvent(new Event('online'))
  // Only 2 seconds have passed since the start, fewer than the 5 before a retry, so it is the
  // `online` event that brings the name.
  await wait(1)
  expect(auth.current.profile?.fullName).toBe('Sara')
})

const blockStorage = () => {
  for (const operation of ['getItem', 'setItem', 'removeItem'] as const) {
    vi.spyOn(Storage.prototype, operation).mockImplementation(() => {
      throw new Error('blocked')
    })
  }
}

test.each([
  ['silent', silence, () => {}],
  ['out of reach', unreached, () => {}],
  ['broken', new Response('{}', { status: 500 }), () => {}],
  ['out of reach and storage blocked', unreached, blockStorage],
])('signing out while the backend is %s leaves nobody on the device', async (_, logout, prepare) => {
  // Storage has to be blocked before the provider and the client first use it.
  prepare()
  const answers: Record<string, unknown> = { [USERS]: SARA, [TOKEN]: sessionOf('account'), [LOGOUT]: logout }
  answerRequests(answers)
  const auth = await start()
  // Not awaited: the provider follows a sign-in through a `setTimeout`, which runs only when
  // `wait` moves the clock.
  void authService.signIn('sara@demo.example', 'password')
  await wait(1)
  expect(auth.current.profile?.fullName).toBe('Sara')

  // Leaves a load under way during the sign-out. Its answer arrives within `lookAgain` and must
  // not bring Sara back.
  answers[USERS] = slowly(SARA)
  void auth.current.refreshProfile()
  await wait(0.1)
  act(() => void auth.current.signOut())
  // No time passes here, so the pages are left without waiting for the answer to the sign-out.
  await wait(0)
  expect(auth.current).toMatchObject({ isAuthenticated: false, profile: null })
  await lookAgain()
  expect(auth.current).toMatchObject({ isAuthenticated: false, profile: null })
  // Gives the real storage back, since a blocked `getItem` would throw in the check below.
  vi.restoreAllMocks()
  expect(localStorage.getItem(SESSION_KEY)).toBeNull()
})
