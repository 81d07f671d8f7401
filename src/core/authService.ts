import type { AuthChangeEvent, Session } from '@supabase/supabase-js'
import { backendClient, SESSION_KEY } from './backendClient'
import { backendService } from './backendService'
import { readFromDevice } from './deviceStorage'
import { isOfflineError } from './isOfflineError'
import { fail, ok, type ServiceResult } from './serviceResult'

const signingIn = backendService({ unavailable: 'Sign-in service unavailable.' })
const signingOut = backendService({ unavailable: 'Sign-out service unavailable.' })

function storedSession(): Session | null {
  try {
    return JSON.parse(readFromDevice(SESSION_KEY) ?? 'null') as Session | null
  } catch {
    return null
  }
}

/** A session that only lacks the network for its renewal is still one. */
async function askForSession(): Promise<Session | null> {
  const { data, error } = await backendClient.getClient().auth.getSession()
  return error && isOfflineError(error.message) ? storedSession() : data.session
}

class AuthService {
  signIn(email: string, password: string): Promise<ServiceResult> {
    return signingIn.attempt(async ({ auth }) => {
      const { error } = await auth.signInWithPassword({ email, password })
      return error ? fail(error.message) : ok()
    })
  }

  /**
   * Takes the session off the device first, since the next person may hold it before the backend has answered, or when
   * it never does.
   */
  signOut(): Promise<ServiceResult> {
    return signingOut.attempt(async ({ auth }) => {
      const session = storedSession()
      if (session) localStorage.removeItem(SESSION_KEY)
      const { error } = await auth.signOut()
      if (error || !session) return error ? fail(error.message) : ok()
      const revoked = await auth.admin.signOut(session.access_token)
      return revoked.error ? fail(revoked.error.message) : ok()
    })
  }

  /** The first answer can come before the client has read the device. */
  async getSession(): Promise<Session | null> {
    const session = await askForSession()
    if (session) return session
    await new Promise((resolve) => setTimeout(resolve, 250))
    return askForSession()
  }

  /** Signs in whoever a mailed link was made for, in place of anybody else. */
  adoptSession(accessToken: string, refreshToken: string): Promise<ServiceResult> {
    return signingIn.attempt(async ({ auth }) => {
      const { error } = await auth.setSession({ access_token: accessToken, refresh_token: refreshToken })
      return error ? fail(error.message) : ok()
    })
  }

  onAuthStateChange(callback: (event: AuthChangeEvent, session: Session | null) => void) {
    return backendClient.getClient().auth.onAuthStateChange(callback).data.subscription
  }
}

export const authService = new AuthService()
