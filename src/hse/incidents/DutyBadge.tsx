/*
 * Turns what notificationDuty finds into one badge, or none for an incident that is not serious;
 * the present is a prop, so the countdown moves when the caller passes a new one.
 */
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { StatusBadge } from '@/ui/StatusBadge'
import { type IncidentRecord, notificationDuty } from '../incidentRecords'

/** How long the authority may still be told of a serious incident, or when it was. */
export function DutyBadge({ incident, now }: { incident: IncidentRecord; now: number }) {
  const { t, i18n } = useTranslation('hsePages')
  const duty = notificationDuty(incident, now)
  if (!duty) return null
  // Read by the two notified states alone; in the others there is no such time.
  const at = formatMoment(incident.authorityNotifiedAt, i18n.language, 'short')
  switch (duty.state) {
    case 'NOTIFIED':
      return <StatusBadge status="APPROVED">{t('art260.notified', { at })}</StatusBadge>
    case 'NOTIFIED_LATE':
      return <StatusBadge status="EXPIRING_SOON">{t('art260.notifiedLate', { at })}</StatusBadge>
    case 'OVERDUE':
      return (
        <StatusBadge status="EXPIRED" isCall>
          {t('art260.overdue', { hours: duty.hours })}
        </StatusBadge>
      )
    // URGENT and RUNNING are left, the states that carry minutes: 5 h 59 min looks EXPIRED, 6 h 0
    // min EXPIRING_SOON.
    default:
      return (
        <StatusBadge status={duty.state === 'URGENT' ? 'EXPIRED' : 'EXPIRING_SOON'} isCall>
          {t('art260.countdown', { h: duty.hours, m: duty.minutes })}
        </StatusBadge>
      )
  }
}
