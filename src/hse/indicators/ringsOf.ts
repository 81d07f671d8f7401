/*
 * Turns indicators, action counts and asset figures into the props of a row of ring gauges. Four
 * of the five rings go through share, which guards against an empty whole; the first measures days
 * against a year instead. It reads texts and language from the i18next instance rather than from a
 * hook, so it has to be called again after a change of language.
 */
import i18next from 'i18next'
import type { ComponentProps } from 'react'
import type { AssetKpis } from '@/assets/assetRecords'
import { formatNumber } from '@/core/formatNumber'
import { formatShortDate } from '@/core/formatShortDate'
import type { RingGauge } from '@/ui/RingGauge'
import type { HseKpis } from '../indicatorRecords'
import type { ActionCounts } from './countActionsOf'

type Ring = Omit<ComponentProps<typeof RingGauge>, 'size'>

/**
 * The days at which the first ring is full: 73 days without a lost-time injury fill a fifth of it.
 */
const YEAR = 365

/** A ring that is as full as the part is of the whole, and empty where there is nothing to share. */
const share = (part: number, whole: number): Pick<Ring, 'value' | 'max' | 'display'> => ({
  value: part,
  max: Math.max(1, whole),
  display: whole === 0 ? '—' : `${Math.round((part / whole) * 100)}%`,
})

/** How a company does on what it can influence, in the order shown. */
export function ringsOf(
  kpis: Pick<HseKpis, 'manHours' | 'pendingHours' | 'daysSinceLastLti' | 'lastLtiAt'>,
  actions: ActionCounts | null,
  assets: AssetKpis | null,
): Ring[] {
  const { t, language } = i18next
  const { daysSinceLastLti, lastLtiAt, manHours, pendingHours } = kpis
  // Figures that are null become zeros, so share(0, 0) gives an empty ring with '—' instead of
  // NaN%, and the hint is left out.
  const { closed = 0, total = 0, open = 0, overdue = 0 } = actions ?? {}
  const { totalActiveAssets = 0, blockedAssets = 0, overdueInspections = 0 } = assets ?? {}
  // Without a last injury the first ring is full, not empty. On time means open but not overdue: 5
  // open with 2 overdue give share(3, 5), shown as 60%. For hours, 900 accepted and 100 pending
  // give 90%.
  return [
    {
      label: t('hsePages:kpi.daysSinceLti'),
      value: daysSinceLastLti ?? YEAR,
      max: YEAR,
      display: formatNumber(daysSinceLastLti, language, 0),
      hint: lastLtiAt ? formatShortDate(lastLtiAt, language) : t('hsePages:kpi.noLti'),
    },
    {
      label: t('hsePages:dash.capaClosure'),
      ...share(closed, total),
      hint: actions ? t('hsePages:dash.capaClosureHint', { closed, total }) : undefined,
      color: '#2563eb',
    },
    {
      label: t('hsePages:dash.capaOnTime'),
      ...share(open - overdue, open),
      hint: actions ? t('hsePages:dash.capaOnTimeHint', { overdue }) : undefined,
      color: overdue > 0 ? '#d97706' : '#16a34a',
    },
    {
      label: t('hsePages:dash.assetCompliance'),
      ...share(totalActiveAssets - blockedAssets - overdueInspections, totalActiveAssets),
      hint: assets
        ? t('hsePages:dash.assetComplianceHint', { blocked: blockedAssets, overdue: overdueInspections })
        : undefined,
      color: '#0d9488',
    },
    {
      label: t('hsePages:dash.hoursAccepted'),
      ...share(manHours, manHours + pendingHours),
      hint: t('hsePages:dash.hoursAcceptedHint'),
      color: '#7c3aed',
    },
  ]
}
