import { useTranslation } from 'react-i18next'
import { isArabic } from '@/core/translations'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { PageLayout } from '@/ui/PageLayout'
import styles from './updates/AboutUpdates.module.css'
import { formatVersion } from './updates/appVersionNumber'
import { DownloadButton } from './updates/DownloadButton'
import { checkForUpdates, useUpdateStatus } from './updates/updateCheck'
import { VersionRows } from './updates/VersionRows'

/** Which version this device runs, and what is new. */
export function AboutUpdatesPage() {
  const { t, i18n } = useTranslation('shell')
  const check = useUpdateStatus()
  const { status, checking, lastError, offline } = check
  const latest = status?.latest
  return (
    <PageLayout title={t('about.title')} subtitle={t('about.subtitle')}>
      <Card title={t('about.versionsTitle')}>
        <VersionRows status={status} />
        {lastError !== null && (
          <p className={styles.warning}>{t(offline ? 'about.offline' : 'about.checkFailed')}</p>
        )}
        <div className={styles.actions}>
          {status?.updateAvailable && <DownloadButton url={status.downloadUrl} />}
          <Button variant="ghost" loading={checking} onClick={() => checkForUpdates(true)}>
            {t('about.checkNow')}
          </Button>
        </div>
        {status?.updateAvailable && !status.downloadUrl && <small>{t('update.noLink')}</small>}
      </Card>
      {latest && (
        <Card title={t('about.notesTitle', { version: formatVersion(latest.version) })}>
          <p className={styles.notes}>{isArabic(i18n.language) ? latest.notesAr : latest.notesEn}</p>
        </Card>
      )}
    </PageLayout>
  )
}
