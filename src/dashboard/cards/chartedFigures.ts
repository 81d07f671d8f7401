import type { ComponentProps } from 'react'
import { INCIDENT_CLASS_COLORS } from '../incidentColors'
import type texts from '@/locales/en'
import { BarChart } from '@/ui/BarChart'
import { LineChart } from '@/ui/LineChart'
import type { DashboardData, MonthFigures } from '../fetchDashboard'
import { ASSET_STATUS_COLORS, BAD_COLOR, CAPA_STATUS_COLORS, MOC_STATUS_COLORS } from './chartColors'
import type { CodesDonut } from './CodesDonut'

type ChartText = keyof typeof texts.dashboard.chart

interface MonthlyChart {
  title: ChartText
  Chart: typeof BarChart | typeof LineChart
  /** Each a count of every month, named by the text of the same key, with its colour. */
  series: [key: ChartText & keyof MonthFigures, color: string][]
}

export const MONTHLY_CHARTS: readonly MonthlyChart[] = [
  {
    title: 'incidentsTitle',
    Chart: BarChart,
    series: [
      ['incidents', '#dc2626'],
      ['nearMisses', '#64748b'],
    ],
  },
  {
    title: 'capaTitle',
    Chart: LineChart,
    series: [
      ['capaOpened', '#d97706'],
      ['capaClosed', '#16a34a'],
    ],
  },
  {
    title: 'preventionTitle',
    Chart: BarChart,
    series: [
      ['inspections', '#0d9488'],
      ['toolboxAttendees', '#7c3aed'],
    ],
  },
]

interface StatusChart extends Omit<ComponentProps<typeof CodesDonut>, 'counts'> {
  counts: ChartText & keyof DashboardData
  /** Left away while there is nothing to count. */
  isOptional?: boolean
}

export const STATUS_CHARTS: readonly StatusChart[] = [
  { counts: 'incidentsByClass', texts: ['hse', 'class'], colors: INCIDENT_CLASS_COLORS },
  {
    counts: 'assetsByStatus',
    texts: ['assets', 'status'],
    colors: ASSET_STATUS_COLORS,
    otherColor: BAD_COLOR,
  },
  { counts: 'capaByStatus', texts: ['assets', 'capaStatus'], colors: CAPA_STATUS_COLORS },
  { counts: 'mocByStatus', texts: ['moc', 'status'], colors: MOC_STATUS_COLORS, isOptional: true },
]
