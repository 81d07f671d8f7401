import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/core/formatNumber'
import { DotLine } from '@/ui/DotLine'
import type { ManHoursFields, ManHoursRecord } from '../manHoursRecords'
import styles from './manHours.module.css'

const daysOf = ({ workDate, periodEnd }: ManHoursFields) =>
  (Date.parse(periodEnd ?? workDate) - Date.parse(workDate)) / 86_400_000 + 1

/** What two entries of the same hours have in common. */
const factsOf = ({
  projectId,
  workDate,
  periodEnd,
  workforce,
  contractorName,
  headcount,
  hours,
}: ManHoursFields) =>
  JSON.stringify([
    projectId,
    workDate,
    periodEnd ?? workDate,
    workforce,
    workforce === 'CONTRACTOR' && contractorName?.trim(),
    headcount,
    hours,
  ])

interface HoursDoubtsProps {
  entry: ManHoursFields & Partial<Pick<ManHoursRecord, 'id' | 'source' | 'status'>>
  known: ManHoursRecord[]
}

/** What is hardly true of an entry: too many hours would hide injuries in every rate. */
export function HoursDoubts({ entry, known }: HoursDoubtsProps) {
  const { t, i18n } = useTranslation('hsePages')
  const each = entry.hours / (entry.headcount || Infinity) / daysOf(entry)
  const isTwice =
    entry.hours > 0 &&
    known.some(
      (other) =>
        other.id !== entry.id &&
        other.status !== 'REJECTED' &&
        // Two sites that NORVA Time knows can be alike.
        (other.source === 'MANUAL' || entry.source !== 'NORVA_TIME') &&
        factsOf(other) === factsOf(entry),
    )
  if (entry.status === 'REJECTED' || !(each > 24 || isTwice)) return null
  return (
    <small className={styles.doubt}>
      <DotLine>
        {each > 24 && t('manHours.each', { hours: formatNumber(each, i18n.language, 0) })}
        {isTwice && t('manHours.twice')}
      </DotLine>
    </small>
  )
}
