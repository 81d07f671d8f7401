import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import type { LimitRule } from './limitEvaluation'

/** Whether an own rule sets a limit, or the law does. */
export function GovernedByBadge({ rule }: { rule: LimitRule | null }) {
  const { t } = useTranslation('limits')
  return rule ? (
    <StatusBadge status="APPROVED_ACTIVE">{t('panel.policyGoverns')}</StatusBadge>
  ) : (
    <StatusBadge status="neutral">{t('panel.lawGoverns')}</StatusBadge>
  )
}
