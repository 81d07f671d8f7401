import { Navigate, useLocation } from 'react-router'
import { useAuth } from '@/core/auth'
import { isForPermitsOnly, isPermitsOnlyRole } from '@/core/roles'
import { fetchTexts } from '@/core/translations'
import { lazyPage } from './lazyPage'

/** Apart from the rest, so that the sign-in page need not wait for it. */
async function loadFrame() {
  const [frame] = await Promise.all([import('./SignedInFrame'), fetchTexts('shell')])
  return frame
}
const SignedInFrame = lazyPage(loadFrame)

/** Sends everyone where they belong; whoever belongs here gets the frame with the page in it. */
export function SignedInGuard() {
  const { loading, isAuthenticated, profile, portal, identityReady } = useAuth()
  const { pathname, search } = useLocation()
  if (loading) {
    // Most who come here are signed in; a failure shows when the frame is needed.
    loadFrame().catch(() => {})
    return null
  }
  if (!isAuthenticated) return <Navigate to="/login" state={{ from: pathname + search }} replace />
  if (!profile && !portal && !identityReady) return null
  if (!profile && portal) return <Navigate to="/portal" replace />

  const isConfined = isPermitsOnlyRole(profile?.roleKey, profile?.isOwner)
  if (isConfined && !isForPermitsOnly(pathname)) return <Navigate to="/permits" replace />
  return <SignedInFrame />
}
