import { act, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests } from './answering'
import { AuthProvider, useAuth } from './auth'
import { backendClient, SESSION_KEY } from './backendClient'

const USERS = '/rest/v1/users'
const WHOAMI = '/rest/v1/rpc/whoami_norva_site_safety_portal'
const unreached = new TypeError('Failed to fetch')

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

function keepSession(account: string, seconds = 3600) {
  const expires_at = Math.round(Date.now() / 1000) + seconds
  const session = { access_token: `a.${btoa('{}')}.c`, refresh_token: 'r', token_type: 'bearer', expires_at }
  localStorage.setItem(
    SESSION_KEY,
    JSON.stringify({ ...session, expires_in: seconds, user: { id: account } }),
  )
}

interface Announcer {
  _notifyAllSubscribers: (event: string, session: unknown) => Promise<void>
}

/** What the client library announces, for instance whenever a tab is looked at again. */
const announce = (event: string) =>
  act(async () => {
    const { auth } = backendClient.getClient()
    const { data } = await auth.getSession()
    await (auth as unknown as Announcer)['_notifyAllSubscribers'](event, data.session)
    await new Promise((resolve) => setTimeout(resolve, 20))
  })

async function start() {
  const { result } = renderHook(useAuth, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current.loading).toBe(false))
  return result
}

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('without a session nobody is signed in, and nothing is asked', async () => {
  const asked = answerRequests({})
  const auth = await start()
  expect(auth.current).toMatchObject({ isAuthenticated: false, profile: null, identityReady: true })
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
  expect(auth.current.isAuthenticated).toBe(true)
  expect(auth.current.identityReady).toBe(true)
  expect(auth.current.profile).toEqual(profile && expect.objectContaining(profile))
  expect(auth.current.portal).toEqual(portal)
})

test('a lost request leaves the profile, another account does not', async () => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: SARA }
  const asked = answerRequests(answers)
  const auth = await start()

  await announce('TOKEN_REFRESHED')
  expect(asked).toHaveLength(1)
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  answers[USERS] = answers[WHOAMI] = unreached
  await announce('SIGNED_IN')
  expect(auth.current).toMatchObject({ profile: { fullName: 'Sara' }, identityReady: true })
  keepSession('another account')
  await announce('SIGNED_IN')
  expect(auth.current).toMatchObject({ profile: null, isAuthenticated: true })
})

test('whoever could not be told without a network is known when it returns', async () => {
  keepSession('account')
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const answers: Record<string, unknown> = { [USERS]: unreached }
  answerRequests(answers)
  const auth = await start()
  expect(auth.current).toMatchObject({ isAuthenticated: true, profile: null, identityReady: true })

  answers[USERS] = SARA
  window.dispatchEvent(new Event('online'))
  await waitFor(() => expect(auth.current.profile?.fullName).toBe('Sara'))
})

test('signing out clears the device while the backend is still silent, and ends a load on its way', async () => {
  keepSession('account')
  const answers: Record<string, unknown> = { [USERS]: SARA, '/auth/v1/logout': () => new Promise(() => {}) }
  answerRequests(answers)
  const auth = await start()

  answers[USERS] = () => new Promise((resolve) => setTimeout(resolve, 100, SARA))
  void auth.current.refreshProfile()
  act(() => void auth.current.signOut())
  await waitFor(() => expect(auth.current.isAuthenticated).toBe(false))
  await act(() => new Promise((resolve) => setTimeout(resolve, 150)))
  expect(auth.current.profile).toBeNull()
  expect(localStorage.getItem(SESSION_KEY)).toBeNull()
})
