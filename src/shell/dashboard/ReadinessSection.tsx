import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import { PageLink } from './PageLink'
import styles from './sections.module.css'
import type { Readiness } from './sectionsService'

const COUNTS = [
  'credentialsExpiring',
  'credentialsExpired',
  'credentialsSuspended',
  'workersWithGaps',
  'contractorDocsExpiring',
] as const

export function ReadinessSection({ readiness }: { readiness: Readiness }) {
  const { t } = useTranslation('dashboard')
  return (
    <>
      <p>
        {COUNTS.map((key, place) => {
          const isAlarming = key === 'credentialsExpired' && readiness[key] > 0
          return (
            <span key={key}>
              {place > 0 && ' · '}
              {t(`sec.r.${key}`)}: <b className={isAlarming ? styles.danger : undefined}>{readiness[key]}</b>
            </span>
          )
        })}
      </p>
      {readiness.contractorsBlocked.map(({ id, name, issues }) => (
        <p key={id}>
          <StatusBadge status="REJECTED">{t('sec.blocked')}</StatusBadge>{' '}
          <PageLink page="/contractors?focus=" id={id}>
            <bdi>{name}</bdi>
          </PageLink>{' '}
          · {issues.map(({ code }) => code).join('، ')}
        </p>
      ))}
      <p className={styles.small}>{t('sec.noStarScore')}</p>
    </>
  )
}
