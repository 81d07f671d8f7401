import { createClient, isAuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js'
import { forgetOnDevice, keepOnDevice, readFromDevice } from './deviceStorage'
import { fetchFromBackend } from './fetchFromBackend'
import { WITHOUT_ANSWER } from './isOfflineError'
import type { ServiceResult } from './serviceResult'

/** Where the client keeps who is signed in on this device. */
export const SESSION_KEY = 'norva_site_safety_session'

let created: SupabaseClient | undefined

/**
 * A session that the backend refuses and does not renew has ended, whatever the client thinks of its token. Where the network
 * fails nothing is refused: what was asked may be asked again.
 */
async function renewSession(refused?: string) {
  const { auth } = createOnce()
  // For a minute the client repeats the answer of a renewal that failed, though the network has returned since.
  auth['lastRefreshFailure'] = null
  // This renews a session that has ended by this device's clock. Renewed twice, it would take the turn of another phone on site.
  const held = await auth.getSession()
  const isRenewed = held.error ?? (held.data.session && held.data.session.access_token !== refused)
  const { data, error } = isRenewed ? held : await auth.refreshSession()
  if (isAuthRetryableFetchError(error)) throw new TypeError(WITHOUT_ANSWER)
  if (error?.status === 400) await auth.signOut({ scope: 'local' })
  return data.session?.access_token
}

/** Without settings the backend answers at the address that the page came from, as `npm start` serves it. */
const createOnce = () =>
  (created ??= createClient(
    import.meta.env.VITE_SUPABASE_URL || window.location.origin,
    import.meta.env.VITE_SUPABASE_KEY || 'sb_publishable_local',
    {
      global: { fetch: fetchFromBackend(renewSession) },
      auth: {
        storageKey: SESSION_KEY,
        storage: { getItem: readFromDevice, setItem: keepOnDevice, removeItem: forgetOnDevice },
        persistSession: true,
        autoRefreshToken: true,
        detectSessionInUrl: false,
      },
    },
  ))

/** The one way to the backend. Ask it at each call; the client comes into being with the first. */
class BackendClient {
  client: SupabaseClient | null = null

  initialize() {
    return (this.client ??= createOnce())
  }

  getClient() {
    return this.client ?? this.initialize()
  }

  async checkConnection(): Promise<Pick<ServiceResult<unknown>, 'success'> & { message: string }> {
    try {
      const { error } = await this.getClient().from('organizations').select('id').limit(1)
      return error
        ? { success: false, message: error.message }
        : { success: true, message: 'Database connection successful.' }
    } catch (error) {
      return { success: false, message: error instanceof Error ? error.message : 'Unknown database error.' }
    }
  }

  reset() {
    this.client = null
  }
}

export const backendClient = new BackendClient()
