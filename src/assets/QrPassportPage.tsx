import { useTranslation } from 'react-i18next'
import { Navigate, useParams } from 'react-router'
import { FailureText } from '@/core/FailureText'
import { isOfflineError } from '@/core/isOfflineError'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { qrCodeService } from './qrCodes'

/** Where a printed code leads: to the worker who carries it, or to the passport of the machine on which it hangs. */
export function QrPassportPage() {
  const { t } = useTranslation('assetPages')
  const { token = '' } = useParams()
  const {
    value: entity,
    failure,
    hasAnswered,
    reload,
  } = useLoaded(() => qrCodeService.resolve(token), [token])

  if (!hasAnswered) return <LoadingState fullHeight />
  if (entity?.entityType === 'WORKER') return <Navigate to={`/workers?focus=${entity.entityId}`} replace />
  return (
    <PageLayout title={t('qr.passportTitle')}>
      {isOfflineError(failure) ? (
        <NotLoaded onTryAgain={reload}>
          {t('qr.notRead')} <FailureText>{failure}</FailureText>
        </NotLoaded>
      ) : (
        <Notice
          tone="danger"
          title={t(failure.includes('REVOKED') ? 'qr.revokedError' : 'qr.accessDenied')}
        />
      )}
    </PageLayout>
  )
}
