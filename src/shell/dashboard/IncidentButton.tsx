import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { dateLocaleFor } from '@/core/translations'
import type { RecentIncident } from '../fetchDashboard'
import { INCIDENT_CLASS_COLORS, OTHER_COLOR } from './chartColors'
import styles from './dashboard.module.css'
import { PageButton } from './PageButton'

export function IncidentButton({ incident }: { incident: RecentIncident }) {
  const { i18n } = useTranslation('hse')
  const { classification, description, occurredAt, status } = incident
  const time = new Date(occurredAt).toLocaleString(dateLocaleFor(i18n.language), {
    dateStyle: 'medium',
    timeStyle: 'short',
  })
  return (
    <PageButton page="/incidents" className={styles.entry}>
      <span
        className={styles.dot}
        style={{ background: INCIDENT_CLASS_COLORS[classification] ?? OTHER_COLOR }}
      />
      <span className={styles.lines}>
        <b>{codeText('hse', 'class', classification)}</b>
        <TranslatedText text={description} />
        <small>
          {time} · {codeText('hse', 'status', status)}
        </small>
      </span>
    </PageButton>
  )
}
