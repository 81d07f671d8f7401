/*
 * Shows the activities and context factors of a work step as badges, or a warning when it has
 * neither. It also defines the props that components for a single step share. Activity names come
 * from the code texts, and factor names from the `factors` passed in.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Emphasis } from '@/ui/Emphasis'
import { StatusBadge } from '@/ui/StatusBadge'
import type { ContextFactor, WorkStep } from '../methodStatementRecords'
import styles from './statement.module.css'

/** A factor as its reader calls it. */
export type NamedFactor = ContextFactor & { name: string }

export interface StepProps {
  step: WorkStep
  /** From 0. */
  place: number
  factors: NamedFactor[]
}

/** What a step involves: its hazards come from that, and from nothing else. */
export function StepContext({ step, factors }: Pick<StepProps, 'step' | 'factors'>) {
  const { t } = useTranslation('methodStatements')
  const { activityKeys, contextFactors } = step
  // One activity or one factor is enough to avoid the warning.
  if (activityKeys.length + contextFactors.length === 0)
    return <Emphasis tone="warning">{t('noActivityWarning')}</Emphasis>
  // A step stores factor keys only. A key that is not among `factors` is shown as it is, so it
  // stays visible.
  return (
    <span className={styles.badges}>
      {activityKeys.map((key) => (
        <StatusBadge key={key} status="info">
          {codeText('policies', 'activity', key)}
        </StatusBadge>
      ))}
      {contextFactors.map((key) => (
        <StatusBadge key={key} status="warning">
          {factors.find((factor) => factor.key === key)?.name ?? key}
        </StatusBadge>
      ))}
    </span>
  )
}
