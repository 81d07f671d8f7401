import { CircleAlert, RefreshCw, WifiOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { Button } from '@/ui/Button'
import { Banner } from './Banner'
import { RefusedPhotos } from './RefusedPhotos'
import { useOfflineSync } from './useOfflineSync'

/** Tells that there is no connection, what waits on this device for one, and what did not arrive. */
export function OfflineSyncBanner() {
  const { t } = useTranslation('shell')
  const isOnline = useOnlineStatus()
  const { counts, isSyncing, sync } = useOfflineSync(isOnline)
  const { tasks, calculations, evidence, underWay, inspections, failed } = counts
  const waiting = tasks + calculations + evidence - underWay + inspections
  const inspectionsNote = inspections > 0 && <p>{t('offline.inspectionsWaiting', { count: inspections })}</p>

  if (!isOnline) {
    return (
      <Banner tone="neutral" icon={WifiOff}>
        <p>
          {t('offline.working')} {t('offline.kept')}
        </p>
        {waiting > 0 && <p>{t('offline.pendingCount', { count: waiting })}</p>}
        {inspectionsNote}
      </Banner>
    )
  }
  if (failed + waiting === 0) return null
  const action = failed > 0 ? t('offline.retrySync') : t('offline.syncNow')
  return (
    <>
      <Banner
        tone={failed > 0 ? 'danger' : 'warning'}
        icon={failed > 0 ? CircleAlert : RefreshCw}
        actions={
          <Button disabled={isSyncing} onClick={() => void sync()}>
            {isSyncing ? t('offline.syncing') : action}
          </Button>
        }
      >
        <p>
          {failed > 0
            ? t('offline.syncFailed', { count: failed })
            : t('offline.pendingSync', { count: waiting })}
        </p>
        {inspectionsNote}
      </Banner>
      {evidence + inspections > 0 && <RefusedPhotos isSyncing={isSyncing} sync={sync} />}
    </>
  )
}
