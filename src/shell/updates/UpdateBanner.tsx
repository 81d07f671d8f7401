/*
 * Shows a banner while the shared update status names a newer version, and starts the checks that
 * fill this status. "Later" puts the version into session storage and into component state, which
 * hides the banner for as long as that version is the latest. A mandatory update skips the
 * comparison and has no such button.
 */
import { Download } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { APP_VERSION } from '@/core/appVersion'
import { isArabic } from '@/core/translations'
import { Button } from '@/ui/Button'
import { Banner } from '../banners/Banner'
import { formatVersion } from './appVersionNumber'
import { DownloadButton } from './DownloadButton'
import { startUpdateChecks, useUpdateStatus } from './updateCheck'

const DISMISSED_KEY = 'norva_site_safety_update_dismissed'

/** Kept for as long as the browser's session. */
const dismissed = {
  read() {
    // Session storage can throw where the browser denies access; nothing then counts as put off.
    try {
      return sessionStorage.getItem(DISMISSED_KEY)
    } catch {
      return null
    }
  },
  keep(version: string) {
    try {
      sessionStorage.setItem(DISMISSED_KEY, version)
    } catch {
      // It is hidden all the same, until the page is loaded again.
    }
  },
}

/** Tells of a newer version. One that is required cannot be put off. */
export function UpdateBanner() {
  const { t, i18n } = useTranslation('shell')
  const { status } = useUpdateStatus()
  const [putOff, setPutOff] = useState(dismissed.read)
  // startUpdateChecks returns its own stop function, which React runs as the cleanup on unmount.
  useEffect(startUpdateChecks, [])

  const latest = status?.updateAvailable ? status.latest : null
  // With 2.5.0 put off, a latest version of 2.5.0 renders nothing, while 2.5.1 brings the banner
  // back.
  if (!status || !latest || (!status.mandatory && putOff === latest.version)) return null

  function handleLater(version: string) {
    dismissed.keep(version)
    setPutOff(version)
  }

  const version = formatVersion(latest.version)
  return (
    <Banner
      tone={status.mandatory ? 'warning' : 'info'}
      icon={Download}
      actions={
        <>
          <DownloadButton url={status.downloadUrl} />
          <Link to="/about">{t('update.details')}</Link>
          {!status.mandatory && (
            <Button variant="ghost" onClick={() => handleLater(latest.version)}>
              {t('update.later')}
            </Button>
          )}
        </>
      }
    >
      <strong>{t(status.mandatory ? 'update.mandatoryTitle' : 'update.title', { version })}</strong>{' '}
      {t('update.installed', { version: formatVersion(APP_VERSION) })}{' '}
      {isArabic(i18n.language) ? latest.summaryAr : latest.summaryEn}
    </Banner>
  )
}
