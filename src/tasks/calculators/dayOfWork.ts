import { isAbove } from './comparisons'

/** Whether measured periods cannot all belong to one day. */
export const exceedOneDay = (periods: readonly { hours: number }[]) =>
  isAbove(
    periods.reduce((sum, { hours }) => sum + hours, 0),
    24,
  )

/** 29 CFR 1926.1153(h)(1)(i): on so many days in a respirator, somebody's health is watched. */
export const SURVEILLANCE_DAYS_PER_YEAR = 30
