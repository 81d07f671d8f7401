/*
 * Shows one incident as an entry of the register, with its class, duty and status in view and
 * IncidentDetails inside. Whether it is open and what time it is are up to the caller.
 */
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { GRAVE_CLASSES, type IncidentStatus } from '../incidentRecords'
import { DutyBadge } from './DutyBadge'
import { IncidentDetails, type IncidentDetailsProps } from './IncidentDetails'

/**
 * Maps the look alone: a closed incident borrows the badge of APPROVED, while its text still comes
 * from its own status. A new IncidentStatus without an entry here is a type error.
 */
const STATUS_BADGES: Record<IncidentStatus, string> = {
  REPORTED: 'REPORTED',
  UNDER_INVESTIGATION: 'UNDER_INVESTIGATION',
  CLOSED: 'APPROVED',
}

interface IncidentEntryProps extends IncidentDetailsProps {
  /**
   * In milliseconds, as notificationDuty subtracts it from the deadline.
   */
  now: number
  isFocused: boolean
  isOpen: boolean
  onToggle: () => void
}

/** An incident in the register, which unfolds in place. */
export function IncidentEntry({ now, isFocused, isOpen, onToggle, ...details }: IncidentEntryProps) {
  const { t, i18n } = useTranslation('hse')
  // Read from details and not taken out in the parameters, so that both are still in what is
  // spread into IncidentDetails.
  const { incident, project } = details
  const { classification, status, isHipo } = incident
  const name = t(`class.${classification}`)
  // LOST_TIME is in GRAVE_CLASSES and stands out in the title; MEDICAL_TREATMENT is not and stays
  // plain.
  return (
    <RecordEntry
      isFocused={isFocused}
      isOpen={isOpen}
      onToggle={onToggle}
      title={GRAVE_CLASSES.includes(classification) ? <Emphasis tone="danger">{name}</Emphasis> : name}
      state={
        <>
          <DutyBadge incident={incident} now={now} />
          {isHipo && <StatusBadge status="CRITICAL">HIPO</StatusBadge>}
          <StatusBadge status={STATUS_BADGES[status]}>{t(`status.${status}`)}</StatusBadge>
        </>
      }
      about={<TranslatedText text={incident.description} />}
      details={
        <DotLine>
          {formatMoment(incident.occurredAt, i18n.language, 'short')}
          {incident.location && <TranslatedText text={incident.location} />}
          {project?.name}
        </DotLine>
      }
    >
      <IncidentDetails {...details} />
    </RecordEntry>
  )
}
