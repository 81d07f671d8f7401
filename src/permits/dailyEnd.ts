import type { PermitPolicies } from './permitRepository'

/** Whether a permit of this type has to end on the day on which it begins. */
export const closesDaily = (policies: PermitPolicies | null, type: string | undefined) =>
  policies?.types.some((policy) => policy.permitType === type && policy.closesDaily) ?? false

/** The end of a period, but of the day on which it begins at the latest. */
export const endOnItsDay = (from: Date, to: Date) =>
  new Date(Math.min(to.getTime(), new Date(from).setHours(23, 59, 0, 0)))
