import { useTranslation } from 'react-i18next'
import { Navigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { Button } from '@/ui/Button'
import { PageNotBuilt } from './PageNotBuilt'
import { StandalonePage } from './StandalonePage'

/** The portal is for contractors' people alone; staff have the whole application. */
export function PortalGate() {
  const { t } = useTranslation('shell')
  const { loading, isAuthenticated, identityReady, profile, portal, signOut } = useAuth()
  if (loading || (isAuthenticated && !identityReady && !portal && !profile)) return null
  if (!isAuthenticated) return <Navigate to="/login" replace />
  if (profile || !portal) return <Navigate to="/dashboard" replace />
  return (
    <StandalonePage>
      <PageNotBuilt action={<Button onClick={signOut}>{t('signOutAction')}</Button>} />
    </StandalonePage>
  )
}
