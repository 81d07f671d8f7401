import { roundTo } from './record'
import type { AngleConvention } from './slingTension'

/** The angle of a leg, however it was measured. For a computer 90 less 58.2 is a trace less than 31.8. */
export const fromHorizontal = (degrees: number, convention: AngleConvention | null | undefined) =>
  convention === 'FROM_HORIZONTAL' ? degrees : roundTo(90 - degrees, 6)
