import { useTranslation } from 'react-i18next'
import { formatShortDate } from './formatShortDate'
import styles from './DueIndicator.module.css'
import { computeDuePhase, writtenDay, type DateValue, type DueState } from './duePhase'

interface DueIndicatorProps {
  /** When it was done last. */
  last?: DateValue
  /** When it is due again. */
  due?: DateValue
  /** For tight rows. */
  compact?: boolean
}

function useDueText(due: DateValue, { phase, daysRemaining = 0, percentRemaining: percent }: DueState) {
  const { t, i18n } = useTranslation('assets')
  const date = formatShortDate(writtenDay(due), i18n.language)
  const count = Math.abs(daysRemaining)
  switch (phase) {
    case 'NONE':
      return '—'
    case 'NORMAL':
      return t('due.normal', { date })
    case 'MONTH':
      return percent === undefined
        ? t('due.monthNoPeriod', { date, count })
        : t('due.month', { date, count, percent })
    case 'WEEK':
      return t('due.week', { date, count })
    case 'TODAY':
      return t('due.today', { date })
    case 'OVERDUE':
      return t('due.overdue', { date, count })
  }
}

/** How near the next inspection, calibration or drill is. */
export function DueIndicator({ last, due, compact = false }: DueIndicatorProps) {
  const { t } = useTranslation('assets')
  const state = computeDuePhase(last, due)
  const text = useDueText(due, state)
  if (state.phase === 'NONE') return <span className={styles.none}>{text}</span>
  const { percentRemaining } = state
  const hasBar = (state.phase === 'WEEK' || state.phase === 'MONTH') && percentRemaining !== undefined
  return (
    <span className={styles.indicator} data-phase={state.phase} data-compact={compact}>
      <span className={styles.text}>{text}</span>
      {hasBar && (
        <span
          role="progressbar"
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={percentRemaining}
          aria-label={t('due.remainingShare')}
          className={styles.track}
        >
          <span className={styles.rest} style={{ width: `${percentRemaining}%` }} />
        </span>
      )}
    </span>
  )
}
