import { useTranslation } from 'react-i18next'
import { Navigate, useParams } from 'react-router'
import { FailureText } from '@/core/FailureText'
import { isOfflineError } from '@/core/isOfflineError'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { AssetPassport } from './passport/AssetPassport'
import { readScanned } from './passport/readScanned'

/** Where a printed code leads: to the worker who carries it, or to the passport of the machine on which it hangs. */
export function QrPassportPage() {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { token = '' } = useParams()
  const { value, failure, hasAnswered, reload } = useLoaded(() => readScanned(token), [token])

  if (!hasAnswered) return <LoadingState fullHeight />
  if (value?.workerId) return <Navigate to={`/workers?focus=${value.workerId}`} replace />
  if (value?.passport) return <AssetPassport passport={value.passport} />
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
