import { Navigate, useLocation } from 'react-router'
import { useAuth } from '@/core/auth'
import { isPermitsOnlyRole, PERMITS_ONLY_PATHS } from '@/core/roles'
import { lazyPage } from './lazyPage'
import { BUILT_PATHS } from './signedInPages'

/** Apart from the rest, so that the sign-in page need not wait for it. */
const loadFrame = () => import('@/shell/AppLayout')
const AppLayout = lazyPage(loadFrame, 'AppLayout')

/** Sends everyone where they belong; whoever belongs here gets the frame with the page in it. */
export function SignedInGuard() {
  const { loading, isAuthenticated, profile, portal, identityReady } = useAuth()
  const { pathname, search } = useLocation()
  if (loading) {
    loadFrame().catch(() => {}) // Most who come here are signed in; a failure shows when the frame is needed.
    return null
  }
  if (!isAuthenticated) return <Navigate to="/login" state={{ from: pathname + search }} replace />
  if (!profile && !portal && !identityReady) return null
  if (!profile && portal) return <Navigate to="/portal" replace />

  const isConfined = isPermitsOnlyRole(profile?.roleKey, profile?.isOwner)
  if (isConfined && !PERMITS_ONLY_PATHS.some((allowed) => pathname.startsWith(allowed))) {
    return <Navigate to="/permits" replace />
  }
  return <AppLayout builtPaths={BUILT_PATHS} />
}
