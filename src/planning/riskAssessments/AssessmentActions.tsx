import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { StatusBadge } from '@/ui/StatusBadge'
import type { RiskAssessmentBrief } from '../riskAssessmentRecords'

/** How an assessment stands, and whether its plan is still the one that it speaks of. */
export function AssessmentBadges({ status, isStale }: Pick<RiskAssessmentBrief, 'status' | 'isStale'>) {
  const { t } = useTranslation('methodStatements')
  return (
    <>
      <StatusBadge status={status}>{codeText('methodStatements', 'status', status)}</StatusBadge>
      {isStale && <StatusBadge status="OVERDUE">{t('raSection.stale')}</StatusBadge>}
    </>
  )
}
