/*
 * Shows a verdict as a badge, with its status from a table and its words from the translations.
 * TO_PROVIDE and DECIDE share PENDING, so only the words tell them apart.
 */
import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Verdict } from '../results/statement'

const STATUS: Record<Verdict, string> = {
  MET: 'PASS',
  NOT_MET: 'FAIL',
  TO_PROVIDE: 'PENDING',
  DECIDE: 'PENDING',
}

export function VerdictBadge({ verdict }: { verdict: Verdict }) {
  const { t } = useTranslation('taskResults')
  return <StatusBadge status={STATUS[verdict]}>{t(`verdict.${verdict}`)}</StatusBadge>
}
