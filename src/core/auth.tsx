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
import { authService, storedSession } from './authService'
import type { UserProfile } from './currentUserService'
import {
  DEACTIVATED,
  EXPIRED,
  forgetIdentity,
  keepIdentity,
  lastIdentity,
  loadIdentity,
  NOBODY,
  type Identity,
} from './identity'
import { withPatience } from './patience'
import type { PortalIdentity } from './portalService'

export interface AuthState {
  /** Until the first look for a session has ended. */
  loading: boolean
  isAuthenticated: boolean
  profile: UserProfile | null
  portal: PortalIdentity | null
  /** Whether the account belongs to nobody whom the backend knows. */
  isStranger: boolean
  /** False while the identity is being loaded. */
  identityReady: boolean
  /** Why nobody is signed in any more, when it was the backend that ended the session. */
  ended: 'DEACTIVATED' | 'EXPIRED' | null
  refreshProfile: () => Promise<void>
  signOut: () => Promise<void>
}

const AuthContext = createContext<AuthState | null>(null)

const STARTING = {
  ...NOBODY,
  loading: true,
  isAuthenticated: false,
  identityReady: false,
  isStranger: false,
  ended: null as AuthState['ended'],
}

/**
 * A session can end elsewhere, with a new password or with the account. Whatever is asked then is answered with nothing, and
 * no emergency would be heard.
 */
const LOOK_MS = 60_000

/** After the backend did not say who is signed in, it is asked again this much later. */
const AGAIN_MS = 5000

/** Who is signed in, with the functions that change it. */
function useIdentity() {
  const [state, setState] = useState(STARTING)
  const change = useCallback((changes: Partial<typeof STARTING>) => {
    setState((held) => ({ ...held, ...changes }))
  }, [])
  /** Counts the loads: only the newest one sets the identity, and none does after a sign-out. */
  const turn = useRef(0)
  const known = useRef<{ account?: string; identity: Identity }>({ identity: NOBODY })

  const dropLoads = useCallback(() => void turn.current++, [])

  const leave = useCallback(() => {
    dropLoads()
    known.current = { identity: NOBODY }
    forgetIdentity()
    change({ ...NOBODY, isAuthenticated: false, identityReady: true })
  }, [change, dropLoads])

  const load = useCallback(
    async function loadAgain() {
      const mine = ++turn.current
      const isCurrent = () => mine === turn.current
      const loaded = loadIdentity().then((identity) => {
        if (!isCurrent()) return
        if (identity === DEACTIVATED || identity === EXPIRED) {
          leave()
          change({ ended: identity === EXPIRED ? 'EXPIRED' : 'DEACTIVATED' })
          void authService.signOut()
        } else if (identity) {
          // Whoever is the same stays the same object: effects depend on it.
          if (JSON.stringify(identity) !== JSON.stringify(known.current.identity))
            known.current.identity = identity
          keepIdentity(known.current.account, identity)
          change({ ...known.current.identity, isStranger: identity === NOBODY })
        } else if (known.current.identity === NOBODY) {
          setTimeout(() => isCurrent() && void loadAgain(), AGAIN_MS)
        }
      })
      await withPatience(loaded)
      if (!isCurrent()) return
      const isUnknown = known.current.identity === NOBODY
      change({ identityReady: true, ...(isUnknown && lastIdentity(known.current.account)) })
    },
    [change, leave],
  )

  const follow = useCallback(
    async (session: Session | null, { isRenewal = false } = {}) => {
      if (!session) {
        // Whoever signs out here has left before.
        if (known.current.account) change({ ended: 'EXPIRED' })
        return leave()
      }
      const account = session.user.id
      if (account !== known.current.account) {
        known.current = { account, identity: NOBODY }
        // Only for a new account. Pages close while `identityReady` is false, and with them open forms.
        change({ ...NOBODY, isStranger: false, identityReady: false })
      }
      change({ isAuthenticated: true, ended: null })
      if (!isRenewal || known.current.identity === NOBODY) await load()
    },
    [change, leave, load],
  )

  useEffect(() => {
    const handleOnline = () => {
      if (known.current.account && known.current.identity === NOBODY) void load()
    }
    window.addEventListener('online', handleOnline)
    const timer = setInterval(() => known.current.account && void load(), LOOK_MS)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', handleOnline)
      dropLoads()
    }
  }, [load, dropLoads])

  return { state, change, load, follow, leave }
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const { state, change, load, follow, leave } = useIdentity()

  useEffect(() => {
    let isMounted = true
    let isLooking = true
    const subscription = authService.onAuthStateChange((event, session) => {
      if (isLooking) return // The first look, below, finds the same session.
      // Ask the backend later: the client waits for this listener, and each would wait for the other.
      setTimeout(() => {
        if (isMounted) void follow(session, { isRenewal: event === 'TOKEN_REFRESHED' })
      })
    })
    const kept = storedSession()
    void authService.getSession().then(async (session) => {
      isLooking = false
      if (!isMounted) return
      if (kept && !session) change({ ended: 'EXPIRED' })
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
    // Leave the signed-in pages without waiting for the backend.
    leave()
    await ended
  }, [leave])

  const value = useMemo(() => ({ ...state, refreshProfile: load, signOut }), [state, load, signOut])
  return <AuthContext value={value}>{children}</AuthContext>
}

export function useAuth(): AuthState {
  const state = useContext(AuthContext)
  if (!state) throw new Error('useAuth must be used within an AuthProvider.')
  return state
}
