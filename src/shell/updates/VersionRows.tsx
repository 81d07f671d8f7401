/*
 * Lists the installed version, the platform, the latest known version and the last check as pairs
 * of label and value. Without a status, the latest version is a dash and the last check reads as
 * never. Publication date and release type get rows only when a latest version is known.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { APP_VERSION } from '@/core/appVersion'
import { dateLocaleFor } from '@/core/translations'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from './AboutUpdates.module.css'
import { formatVersion } from './appVersionNumber'
import { updatePlatform, type UpdateStatus } from './updateService'

export function VersionRows({ status }: { status: UpdateStatus | null }) {
  const { t, i18n } = useTranslation('shell')
  const timeOf = (value: string) => new Date(value).toLocaleString(dateLocaleFor(i18n.language))
  const { latest = null, updateAvailable = false, mandatory = false } = status ?? {}
  // `mandatory` counts only together with `updateAvailable`; on its own it still gives "upToDate".
  // The result picks both the text of the badge and its tone.
  const news = updateAvailable ? (mandatory ? 'mandatory' : 'available') : 'upToDate'
  const tone = { mandatory: 'blocked', available: 'pending', upToDate: 'ACTIVE' }[news]

  // A label is also the React key of its row, so no two labels may have the same text.
  const rows: [string, ReactNode][] = [
    [t('about.installed'), <strong key="installed">v{formatVersion(APP_VERSION)}</strong>],
    [t('about.platform'), t(`about.platforms.${updatePlatform}`)],
    [
      t('about.latest'),
      latest ? (
        <span key="latest" className={styles.latest}>
          <strong>v{formatVersion(latest.version)}</strong>
          <StatusBadge status={tone}>{t(`about.${news}`)}</StatusBadge>
        </span>
      ) : (
        '—'
      ),
    ],
    ...(latest
      ? ([
          [t('about.publishedAt'), timeOf(latest.publishedAt)],
          [t('about.releaseType'), t(`about.types.${latest.releaseType}`)],
        ] as [string, ReactNode][])
      : []),
    [t('about.lastCheck'), status ? timeOf(status.checkedAt) : t('about.never')],
  ]
  return (
    <dl className={styles.rows}>
      {rows.map(([label, value]) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  )
}
