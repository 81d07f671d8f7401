/*
 * Looks up the scanned token and branches on the answer: a worker id redirects, a passport is
 * shown in place, and otherwise a message remains. Only the code UNANSWERED offers another try;
 * other failures are told apart by whether their text contains REVOKED.
 */
import { useTranslation } from 'react-i18next'
import { Navigate, useParams } from 'react-router'
import { UNANSWERED } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { useInSight } from '@/core/useSeenAgain'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { AssetsNotLoaded } from './AssetsNotLoaded'
import { AssetPassport } from './passport/AssetPassport'
import { readScanned } from './passport/readScanned'

/** Where a printed code leads: to the worker who carries it, or to the passport of the machine on which it hangs. */
export function QrPassportPage() {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { token = '' } = useParams()
  const isOnline = useOnlineStatus()
  const { value, failure, code, hasAnswered, reload, refresh } = useLoaded(() => readScanned(token), [token])
  useInSight(refresh)

  // Loading is shown only while online. Offline the code goes on before readScanned has answered,
  // so value may still be missing below.
  if (!hasAnswered && isOnline) return <LoadingState fullHeight />
  // With replace the scanned address leaves the history; otherwise going back would land here and
  // redirect again.
  if (value?.workerId) return <Navigate to={`/workers?focus=${value.workerId}`} replace />
  if (value?.passport) return <AssetPassport passport={value.passport} />
  return (
    <PageLayout title={t('qr.passportTitle')}>
      {code === UNANSWERED ? (
        <AssetsNotLoaded failure={failure} onTryAgain={reload} only={({ qrToken }) => qrToken === token}>
          {t('qr.notRead')}
        </AssetsNotLoaded>
      ) : (
        <Notice
          tone="danger"
          title={t(failure.includes('REVOKED') ? 'qr.revokedError' : 'qr.accessDenied')}
        />
      )}
    </PageLayout>
  )
}
