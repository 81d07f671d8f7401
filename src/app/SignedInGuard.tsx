import { useEffect } from 'react'
import { Navigate, useLocation } from 'react-router'
import { askAhead, forgetAnswers } from '@/core/askAhead'
import { useAuth } from '@/core/auth'
import { storedSession } from '@/core/authService'
import { isForPermitsOnly, isPermitsOnlyRole } from '@/core/roles'
import { fetchPageAt, SignedInFrame } from './signedInRoutes'

/** Most who come here are signed in: what they will see is on its way before it is known who they are. */
function Waiting() {
  const { pathname } = useLocation()
  useEffect(() => {
    if (storedSession()) askAhead(fetchPageAt(pathname)?.asks ?? {})
  }, [pathname])
  return null
}

/** Sends everyone where they belong; whoever belongs here gets the frame with the page in it. */
export function SignedInGuard() {
  const { loading, isAuthenticated, profile, portal, identityReady } = useAuth()
  const { pathname, search, state } = useLocation()
  useEffect(() => forgetAnswers, [])
  if (loading) return <Waiting />
  if (!isAuthenticated) return <Navigate to="/login" state={{ from: pathname + search }} replace />
  if (!profile && !portal && !identityReady) return <Waiting />
  if (!profile && portal) return <Navigate to="/portal" replace />

  // A mailed link names its organisation. The frame tells members of another one.
  const link = new URLSearchParams(search)
  const organization = link.get('organization')
  if (organization && organization === profile?.organizationId) {
    link.delete('organization')
    return <Navigate to={{ pathname, search: link.toString() }} state={state} replace />
  }
  const isConfined = isPermitsOnlyRole(profile?.roleKey, profile?.isOwner)
  if (isConfined && !organization && !isForPermitsOnly(pathname)) {
    // Everybody begins at the dashboard, or where somebody else has signed out.
    const isTurnedAway = pathname !== '/dashboard' && !state?.isSignIn
    return <Navigate to="/permits" state={{ isTurnedAway }} replace />
  }
  return <SignedInFrame />
}
