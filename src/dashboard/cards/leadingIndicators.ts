import type texts from '@/locales/en'

export type IndicatorKey = keyof typeof texts.hse.leading.k

export type LeadingIndicatorValues = Record<IndicatorKey, number | null> & {
  /** Categories of observations that come again and again. */
  repeatHazards: { category: string; count: number }[]
}

/** In the order shown, each with its unit. */
export const LEADING_INDICATORS: readonly { key: IndicatorKey; unit?: '%' }[] = [
  { key: 'criticalControlVerificationRate', unit: '%' },
  { key: 'criticalControlFailures' },
  { key: 'permitDeviations' },
  { key: 'contractorCompliance', unit: '%' },
  { key: 'competencyExpiring30' },
  { key: 'competencyExpired' },
  { key: 'overdueMoc' },
  { key: 'overdueCapa' },
  { key: 'stopWorkEvents' },
  { key: 'nearMissReports' },
  { key: 'hazardReports' },
  { key: 'inspectionsCompleted' },
  { key: 'inspectionsOverdue' },
  { key: 'capaEffectivenessRate', unit: '%' },
  { key: 'sifConfirmed' },
]

/** Those that should be none. */
export const LEADING_INDICATOR_ALERT_KEYS: ReadonlySet<IndicatorKey> = new Set([
  'criticalControlFailures',
  'competencyExpired',
  'overdueMoc',
  'overdueCapa',
  'inspectionsOverdue',
  'sifConfirmed',
])

export const formatIndicator = (value: number | null | undefined, unit = '') =>
  typeof value === 'number' ? `${value}${unit}` : '—'
