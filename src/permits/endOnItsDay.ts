/**
 * The end of a permit's period, but of the day on which it begins at the latest: so ends a type that closes daily.
 */
export const endOnItsDay = (from: Date, to: Date) =>
  new Date(Math.min(to.getTime(), new Date(from).setHours(23, 59, 0, 0)))
