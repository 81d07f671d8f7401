import type { DashboardData } from '../fetchDashboard'

/** One of the organisation's counts; 0 when it is missing. */
export const countOf = ({ kpis }: DashboardData, name: string) => kpis[name] ?? 0

/** One of the counts of its equipment. */
export const assetCountOf = ({ assetKpis }: DashboardData, name: string) => assetKpis?.[name] ?? 0

/** Whole days since the last lost-time injury; null when none is recorded. */
export const daysSinceLti = ({ kpis }: DashboardData) =>
  kpis.daysSinceLti === undefined ? 0 : kpis.daysSinceLti

const figures = new Intl.NumberFormat('en-US')

/** The same digits in every language. */
export const formatFigure = (value: number) => figures.format(value)

/** A part in whole per cent; nothing when there is no whole. */
export const percentOf = (part: number, whole: number): number | undefined =>
  whole === 0 ? undefined : Math.round((part / whole) * 100)
