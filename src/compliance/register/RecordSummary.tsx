import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { now } from '@/core/clock'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import type { RegisterId } from '../complianceRegisters'
import type { ComplianceRecord } from '../complianceRepository'

const REPORTS = ['earlyWarning', 'notification', 'finalReport'] as const

/** What a record's line says of it. What is late stands out. */
export function RecordSummary({ register, record }: { register: RegisterId; record: ComplianceRecord }) {
  const { t, i18n } = useTranslation('compliance')
  const known = (field: string) => (record[field] ? String(record[field]) : '')
  const day = (field: string) => formatShortDate(known(field), i18n.language)
  const moment = (field: string) => formatMoment(known(field), i18n.language, 'short')
  const option = (field: string) => known(field) && codeText('compliance', `options.${field}`, known(field))

  const labelled = (label: string, value: string, isOverdue = false) => {
    const line = `${label}: ${value}`
    return isOverdue ? <Emphasis tone="danger">{`${line} (${t('overdue')})`}</Emphasis> : line
  }
  const dated = (field: 'deadline' | 'reviewDate' | 'expiresOn', isOverdue = false) =>
    known(field) && labelled(t(`fields.${field}`), day(field), isOverdue)
  const decided = (key: 'decidedBy' | 'verifiedBy', name: string, at: string) =>
    known(name) && t(key, { name: known(name), date: day(at) })

  const parts = {
    register: () => [
      known('requirementRef'),
      known('norvaControl') || t('noControl'),
      known('controlOwnerName'),
      decided('verifiedBy', 'verifiedByName', 'verifiedAt'),
    ],
    incidents: () => [
      labelled(t('fields.detectedAt'), moment('detectedAt')),
      option('severity'),
      option('reportability'),
      ...REPORTS.map((report) => {
        const due = known(`${report}DueAt`)
        if (!due) return ''
        if (known(`${report}SentAt`))
          return labelled(t(report), t('sent', { date: moment(`${report}SentAt`) }))
        return labelled(t(report), moment(`${report}DueAt`), new Date(due).getTime() < now())
      }),
    ],
    vulnerabilities: () => [
      option('severity'),
      known('ownerName'),
      dated('deadline', record.overdue === true),
    ],
    suppliers: () => [
      dated('reviewDate', record.reviewDue === true),
      record.incidentNotificationDuty === true && t('fields.incidentNotificationDuty'),
    ],
    exceptions: () => [
      dated('expiresOn'),
      known('ownerName'),
      decided('decidedBy', 'decidedByName', 'decidedAt'),
    ],
  }[register]()

  return <DotLine>{[...parts.filter(Boolean), t('evidence', { count: record.evidence })]}</DotLine>
}
