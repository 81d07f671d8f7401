import { afterPage } from '@/core/fetchedParts'

/** The limits in force, at the end of a task and of the form that makes one. */
export const GoverningLimits = afterPage(
  async () => (await import('@/limits/GoverningLimitsPanel')).GoverningLimitsPanel,
)
