import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { INCIDENT_CLASS_COLORS, OTHER_CLASS_COLOR } from '../incidentColors'
import type { RecentIncident } from '../fetchDashboard'
import styles from './dashboard.module.css'
import { PageButton } from './PageButton'

export function IncidentButton({ incident }: { incident: RecentIncident }) {
  const { i18n } = useTranslation('hse')
  const { classification, description, occurredAt, status } = incident
  return (
    <PageButton page="/incidents" id={incident.id} className={styles.entry}>
      <span
        className={styles.dot}
        style={{ background: INCIDENT_CLASS_COLORS[classification] ?? OTHER_CLASS_COLOR }}
      />
      <span className={styles.lines}>
        <b>{codeText('hse', 'class', classification)}</b>
        <TranslatedText text={description} />
        <small>
          {formatMoment(occurredAt, i18n.language)} · {codeText('hse', 'status', status)}
        </small>
      </span>
    </PageButton>
  )
}
