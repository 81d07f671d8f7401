import type { AuthChangeEvent, Session } from '@supabase/supabase-js'
import { backendClient, SESSION_KEY } from './backendClient'
import { backendService, nothing } from './backendService'
import { claimsOf } from './claimsOf'
import { forgetOnDevice, readFromDevice } from './deviceStorage'
import { withPatience } from './patience'

const signingIn = backendService({ unavailable: 'Sign-in service unavailable.' })
const signingOut = backendService({ unavailable: 'Sign-out service unavailable.' })

/** The session that this device has stored, which can be read without a network. */
export function storedSession(): Session | null {
  try {
    return JSON.parse(readFromDevice(SESSION_KEY) ?? 'null') as Session | null
  } catch {
    return null
  }
}

/** The account that is signed in on this device. */
export const accountHere = () => storedSession()?.user.id

/** Another one after each sign-in. */
export const sessionHere = () => claimsOf(storedSession()?.access_token).session_id

/**
 * Whoever is on the device once the client has had time to renew or drop them. A session that only lacks the network for
 * its renewal stays there, though the client answers that there is none.
 */
async function askForSession() {
  await withPatience(backendClient.getClient().auth.getSession())
  return storedSession()
}

class AuthService {
  signIn(email: string, password: string) {
    return signingIn.ask(({ auth }) => auth.signInWithPassword({ email, password }), { gives: nothing })
  }

  /**
   * Takes the session off the device first, since the next person may hold it before the backend has answered, or when
   * it never does.
   */
  signOut() {
    const session = storedSession()
    forgetOnDevice(SESSION_KEY)
    return signingOut.ask(
      async ({ auth }) => {
        // The stored session is gone already: this only tells the other tabs.
        const told = await auth.signOut({ scope: 'local' })
        return session ? auth.admin.signOut(session.access_token, 'local') : { data: null, ...told }
      },
      { gives: nothing },
    )
  }

  /** The first answer can come before the client has read the device. */
  async getSession(): Promise<Session | null> {
    const session = await askForSession()
    if (session) return session
    await new Promise((resolve) => setTimeout(resolve, 250))
    return askForSession()
  }

  /** Whether the backend has ended the session, whose token lasts longer. The client then takes it off the device. */
  async hasEnded(): Promise<boolean> {
    await signingIn.ask(({ auth }) => auth.getUser(), { gives: nothing })
    return !storedSession()
  }

  /** Signs in whoever a mailed link was made for, in place of anybody else. */
  adoptSession(accessToken: string, refreshToken: string) {
    return signingIn.ask(
      ({ auth }) => auth.setSession({ access_token: accessToken, refresh_token: refreshToken }),
      { gives: nothing },
    )
  }

  /** `adoptSession`, with what a mailed link holds, which works once. */
  redeemLink(token: string) {
    return signingIn.ask(({ auth }) => auth.verifyOtp({ token_hash: token, type: 'recovery' }), {
      gives: nothing,
    })
  }

  onAuthStateChange(callback: (event: AuthChangeEvent, session: Session | null) => void) {
    return backendClient.getClient().auth.onAuthStateChange(callback).data.subscription
  }
}

export const authService = new AuthService()
