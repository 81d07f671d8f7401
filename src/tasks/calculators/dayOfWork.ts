import { isAbove } from './comparisons'

/** Whether measured periods cannot all belong to one day. */
export const exceedOneDay = (periods: readonly { hours: number }[]) =>
  isAbove(
    periods.reduce((sum, { hours }) => sum + hours, 0),
    24,
  )
