import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import type { RingGauge } from '@/ui/RingGauge'
import type { DashboardData } from '../fetchDashboard'
import { assetCountOf, countOf, daysSinceLti, formatFigure, percentOf } from './figures'

type Ring = Omit<ComponentProps<typeof RingGauge>, 'size'>

const YEAR = 365

/** A ring that is as full as the part is of the whole. */
function share(part: number, whole: number): Pick<Ring, 'value' | 'max' | 'display'> {
  const percent = percentOf(part, whole)
  return { value: percent ?? 0, max: 100, display: percent === undefined ? '—' : `${percent}%` }
}

function sinceInjury(data: DashboardData): Pick<Ring, 'value' | 'max' | 'display'> {
  const days = daysSinceLti(data)
  return { value: days ?? YEAR, max: YEAR, display: days === null ? '✓' : formatFigure(days) }
}

/** How the organisation does on what it can influence, in the order shown. */
export function useRings(data: DashboardData): Ring[] {
  const { t } = useTranslation('dashboard')
  const count = (name: string) => countOf(data, name)
  const assets = (name: string) => assetCountOf(data, name)
  const [closed, actions] = [count('capaClosed90'), count('capaTotal90')]
  const [blocked, inspectionsOverdue] = [assets('blockedAssets'), assets('overdueInspections')]
  const [valid, workers] = [count('workersFullyValid'), count('workersActive')]
  const [ok, chemicals] = [count('chemicalsCompliant'), count('chemicalsInUse')]
  const [drillsOverdue, plans] = [count('drillsOverdue'), count('plansWithDrillInterval')]
  const total = assets('totalActiveAssets')
  return [
    {
      label: t('ring.daysSinceLti'),
      ...sinceInjury(data),
      hint: t(daysSinceLti(data) === null ? 'ring.noLti' : 'ring.daysTarget'),
      color: '#16a34a',
    },
    {
      label: t('ring.capaClosure'),
      ...share(closed, actions),
      hint: t('ring.capaClosureHint', { closed, total: actions }),
      color: '#2563eb',
    },
    {
      label: t('ring.assetReadiness'),
      ...share(total - blocked - inspectionsOverdue, total),
      hint: t('ring.assetReadinessHint', { blocked, overdue: inspectionsOverdue }),
      color: '#0d9488',
    },
    {
      label: t('ring.workforce'),
      ...share(valid, workers),
      hint: t('ring.workforceHint', { valid, total: workers }),
      color: '#7c3aed',
    },
    {
      label: t('ring.chemicals'),
      ...share(ok, chemicals),
      hint: t('ring.chemicalsHint', { ok, total: chemicals }),
      color: '#d97706',
    },
    {
      label: t('ring.drills'),
      ...share(plans - drillsOverdue, plans),
      hint: t('ring.drillsHint', { overdue: drillsOverdue }),
      color: '#dc2626',
    },
  ]
}
