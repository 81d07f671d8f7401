import type { Session } from '@supabase/supabase-js'
import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
  type ReactNode,
} from 'react'
import { authService } from './authService'
import type { UserProfile } from './currentUserService'
import { loadIdentity, NOBODY, type Identity } from './identity'
import { withPatience } from './patience'
import type { PortalIdentity } from './portalService'

export interface AuthState {
  /** Until the first look for a session has ended. */
  loading: boolean
  isAuthenticated: boolean
  profile: UserProfile | null
  portal: PortalIdentity | null
  /** False while the identity is being loaded. */
  identityReady: boolean
  refreshProfile: () => Promise<void>
  signOut: () => Promise<void>
}

const AuthContext = createContext<AuthState | null>(null)

const STARTING = { ...NOBODY, loading: true, isAuthenticated: false, identityReady: false }

/** Who is signed in, and the two ways in which that changes. */
function useIdentity() {
  const [state, setState] = useState(STARTING)
  const change = useCallback((changes: Partial<typeof STARTING>) => {
    setState((held) => ({ ...held, ...changes }))
  }, [])
  /** Of loads that overlap only the newest may write; signing out outdates them all. */
  const turn = useRef(0)
  const known = useRef<{ account?: string; identity: Identity }>({ identity: NOBODY })

  const load = useCallback(async () => {
    const mine = ++turn.current
    const loaded = loadIdentity().then((identity) => {
      if (!identity || mine !== turn.current) return
      known.current.identity = identity
      change(identity)
    })
    await withPatience(loaded)
    if (mine === turn.current) change({ identityReady: true })
  }, [change])

  const follow = useCallback(
    async (session: Session | null, { isRenewal = false } = {}) => {
      const account = session?.user.id
      if (account !== known.current.account) {
        known.current = { account, identity: NOBODY }
        // Only now: whoever is known already must not lose an open form to a reload of their identity.
        change({ ...NOBODY, identityReady: false })
      }
      change({ isAuthenticated: Boolean(session) })
      if (!session) {
        turn.current++
        change({ identityReady: true })
      } else if (!isRenewal || known.current.identity === NOBODY) {
        await load()
      }
    },
    [change, load],
  )

  useEffect(() => {
    const handleOnline = () => {
      if (known.current.account && known.current.identity === NOBODY) void load()
    }
    window.addEventListener('online', handleOnline)
    return () => window.removeEventListener('online', handleOnline)
  }, [load])

  return { state, change, load, follow }
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const { state, change, load, follow } = useIdentity()

  useEffect(() => {
    let isMounted = true
    let isLooking = true
    const subscription = authService.onAuthStateChange((event, session) => {
      if (isLooking) return // The look below finds the same session.
      // The client waits for its listeners, and a listener that asks the backend would wait for the client.
      setTimeout(() => {
        if (isMounted) void follow(session, { isRenewal: event === 'TOKEN_REFRESHED' })
      })
    })
    void authService.getSession().then(async (session) => {
      isLooking = false
      if (!isMounted) return
      await follow(session)
      if (isMounted) change({ loading: false })
    })
    return () => {
      isMounted = false
      subscription.unsubscribe()
    }
  }, [change, follow])

  const signOut = useCallback(async () => {
    const ended = authService.signOut()
    // The screen is left before the backend has answered, as the device is.
    await follow(null)
    await ended
  }, [follow])

  const value = useMemo(() => ({ ...state, refreshProfile: load, signOut }), [state, load, signOut])
  return <AuthContext value={value}>{children}</AuthContext>
}

export function useAuth(): AuthState {
  const state = useContext(AuthContext)
  if (!state) throw new Error('useAuth must be used within an AuthProvider.')
  return state
}
