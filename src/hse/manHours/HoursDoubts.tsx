import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/core/formatNumber'
import { wordsOf } from '@/core/words'
import { DotLine } from '@/ui/DotLine'
import type { ManHoursFields, ManHoursRecord } from '../manHoursRecords'
import styles from './manHours.module.css'

const endOf = ({ workDate, periodEnd }: ManHoursFields) => periodEnd ?? workDate

const daysOf = (entry: ManHoursFields) =>
  (Date.parse(endOf(entry)) - Date.parse(entry.workDate)) / 86_400_000 + 1

/** Whose hours they are, on whatever project. */
const crewOf = ({ workforce, contractorName }: ManHoursFields) =>
  JSON.stringify([workforce, workforce === 'CONTRACTOR' && wordsOf(contractorName ?? '')])

const areSame = (one: ManHoursFields, other: ManHoursFields) =>
  one.workDate === other.workDate &&
  endOf(one) === endOf(other) &&
  one.headcount === other.headcount &&
  one.hours === other.hours

/** A month has the hours of its weeks. Two crews may each have an entry of the same days. */
const isPartOf = (one: ManHoursFields, other: ManHoursFields) =>
  one.workDate >= other.workDate && endOf(one) <= endOf(other) && daysOf(one) < daysOf(other)

interface HoursDoubtsProps {
  entry: ManHoursFields & Partial<Pick<ManHoursRecord, 'id' | 'source' | 'status'>>
  known: ManHoursRecord[]
}

/** What is hardly true of an entry: too many hours would hide injuries in every rate. */
export function HoursDoubts({ entry, known }: HoursDoubtsProps) {
  const { t, i18n } = useTranslation('hsePages')
  const each = entry.hours / (entry.headcount || Infinity) / daysOf(entry)
  const ofCrew = known.filter(
    (other) =>
      other.id !== entry.id &&
      other.status !== 'REJECTED' &&
      other.hours > 0 &&
      crewOf(other) === crewOf(entry) &&
      // Those typed for the whole company are those of its projects, too.
      (other.projectId === entry.projectId || (!entry.projectId && other.source === 'NORVA_TIME')),
  )
  const isRead = entry.source === 'NORVA_TIME'
  // Two sites that NORVA Time knows can be alike.
  const isTwice = ofCrew.some(
    (other) =>
      ((other.source === 'MANUAL' || !isRead) && areSame(other, entry)) ||
      (other.source === 'MANUAL' &&
        !isRead &&
        entry.hours > 0 &&
        (isPartOf(other, entry) || isPartOf(entry, other))),
  )
  const isReadToo =
    !isRead &&
    entry.hours > 0 &&
    ofCrew.some(
      ({ source, workDate }) =>
        source === 'NORVA_TIME' && workDate >= entry.workDate && workDate <= endOf(entry),
    )
  if (entry.status === 'REJECTED' || !(each > 24 || isTwice || isReadToo)) return null
  return (
    <small className={styles.doubt}>
      <DotLine>
        {each > 24 && t('manHours.each', { hours: formatNumber(each, i18n.language, 0) })}
        {isTwice && t('manHours.twice')}
        {isReadToo && !isTwice && t('manHours.readToo')}
      </DotLine>
    </small>
  )
}
