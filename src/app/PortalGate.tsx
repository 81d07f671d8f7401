/*
 * Decides who sees the contractors' portal.
 */
import { Navigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { lazyPage } from './lazyPage'

const ContractorPortal = lazyPage({
  load: () => import('@/workforce/ContractorPortalPage'),
  texts: ['portal', 'registers', 'workforce', 'permits'],
})

/** The portal is for contractors' people alone; staff have the whole application. */
export function PortalGate() {
  const { loading, isAuthenticated, identityReady, profile, portal } = useAuth()
  // Signed in but not yet known as either kind: redirecting now could send a contractor away.
  if (loading || (isAuthenticated && !identityReady && !portal && !profile)) return null
  if (!isAuthenticated) return <Navigate to="/login" replace />
  // A profile wins over a portal identity; an account with neither goes to the dashboard too.
  if (profile || !portal) return <Navigate to="/dashboard" replace />
  return <ContractorPortal />
}
