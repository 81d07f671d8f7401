/*
 * Judges a scaffold's load capacity, fall protection and access from four measurements. Input is
 * validated first, then compared with fixed figures and with one trigger height that a company
 * limit can replace; without one the value from LAW applies.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove, isAtLeast, rounded } from './comparisons'

const LOAD_MULTIPLIER = 4
/**
 * Access is needed above this height, not at it: 0.6096 gives false and 0.61 gives true.
 */
const FEET_2_M = 0.6096

interface ScaffoldInputs {
  maxIntendedLoadKg: number
  ratedCapacityKg: number
  platformHeightAboveLowerLevelM: number
  accessPointHeightDifferenceM: number
}

/** What a scaffold must carry and have, 29 CFR 1926.451(a)(1), (g)(1) and (e)(1). */
export function scaffoldCompliance(
  inputs: ScaffoldInputs,
  { scaffoldFallProtectionTriggerM = LAW.scaffoldFallProtectionTriggerM }: GoverningValues = {},
) {
  const { maxIntendedLoadKg, ratedCapacityKg } = inputs
  const { platformHeightAboveLowerLevelM, accessPointHeightDifferenceM } = inputs
  const heights = { platformHeightAboveLowerLevelM, accessPointHeightDifferenceM }
  // Finiteness comes first for all inputs, so NaN is named as such before the sign checks run.
  // Heights may be 0, loads may not.
  check({ maxIntendedLoadKg, ratedCapacityKg, ...heights }, 'must be a finite number')
  check({ maxIntendedLoadKg, ratedCapacityKg }, 'must be a positive number')
  check(heights, 'must not be negative')
  // Stays unrounded for the comparison; rounding it first would let 493.823 pass where 493.824 is
  // required.
  const minimumRequiredCapacityKg = maxIntendedLoadKg * LOAD_MULTIPLIER
  return {
    minimumRequiredCapacityKg: rounded(minimumRequiredCapacityKg, 2),
    capacityCompliant: isAtLeast(ratedCapacityKg, minimumRequiredCapacityKg),
    fallProtectionRequired: isAbove(platformHeightAboveLowerLevelM, scaffoldFallProtectionTriggerM),
    ladderOrStairAccessRequired: isAbove(accessPointHeightDifferenceM, FEET_2_M),
  }
}
