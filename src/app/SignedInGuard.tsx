import { useEffect } from 'react'
import { matchRoutes, Navigate, useLocation } from 'react-router'
import { askAhead, forgetAnswers } from '@/core/askAhead'
import { useAuth } from '@/core/auth'
import { storedSession } from '@/core/authService'
import { isForPermitsOnly, isPermitsOnlyRole } from '@/core/roles'
import { lazyPage } from './lazyPage'
import { SIGNED_IN_PAGES } from './signedInPages'

/** Apart from the rest, so that the sign-in page need not wait for it. */
const SignedInFrame = lazyPage(() => import('./SignedInFrame'), { texts: ['shell'] })

const ROUTES = Object.entries(SIGNED_IN_PAGES).map(([path, page]) => ({ path, page }))

/** Fetches the page at this address, with the frame around it, and answers the page. */
export function fetchPageAt(pathname: string) {
  const page = matchRoutes(ROUTES, pathname)?.[0]?.route.page
  SignedInFrame.fetchAhead()
  page?.fetchAhead()
  return page
}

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
  const { pathname, search } = useLocation()
  useEffect(() => forgetAnswers, [])
  if (loading) return <Waiting />
  if (!isAuthenticated) return <Navigate to="/login" state={{ from: pathname + search }} replace />
  if (!profile && !portal && !identityReady) return <Waiting />
  if (!profile && portal) return <Navigate to="/portal" replace />

  const isConfined = isPermitsOnlyRole(profile?.roleKey, profile?.isOwner)
  if (isConfined && !isForPermitsOnly(pathname)) return <Navigate to="/permits" replace />
  return <SignedInFrame />
}
