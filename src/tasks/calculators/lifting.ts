import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtLeast, isBelow, rounded } from './comparisons'

/** A stiff load hangs on three legs at most: of four, one may be slack without anybody seeing it. */
export const MOST_LEGS_THAT_SHARE_A_LOAD = 3
const DESIGN_FACTOR = 5

interface SlingInputs {
  loadKg: number
  legs: number
  legAngleFromHorizontalDeg: number
  ratedCapacityPerLegKg?: number | null
}

/** What each leg of a sling carries; below 30 degrees from horizontal ASME B30.9 asks for an engineer. */
export function slingTension(
  { loadKg, legs, legAngleFromHorizontalDeg, ratedCapacityPerLegKg }: SlingInputs,
  { minSlingAngleDeg = LAW.minSlingAngleDeg }: GoverningValues = {},
) {
  check({ loadKg, legs, legAngleFromHorizontalDeg }, 'must be a finite number')
  check({ loadKg }, 'must be a positive number')
  if (!Number.isInteger(legs) || legs < 1) throw new Error('legs must be a positive integer.')
  if (legAngleFromHorizontalDeg <= 0 || legAngleFromHorizontalDeg > 90) {
    throw new Error('legAngleFromHorizontalDeg must be greater than 0 and at most 90.')
  }
  const sharing = Math.min(legs, MOST_LEGS_THAT_SHARE_A_LOAD)
  const tensionPerLegKg = loadKg / (sharing * Math.sin((legAngleFromHorizontalDeg * Math.PI) / 180))
  return {
    tensionPerLegKg: rounded(tensionPerLegKg, 2),
    requiresEngineeringApproval: isBelow(legAngleFromHorizontalDeg, minSlingAngleDeg),
    // To the gram, as the engineering calculators judge it.
    compliant:
      ratedCapacityPerLegKg == null ? null : isAtLeast(ratedCapacityPerLegKg, rounded(tensionPerLegKg, 3)),
    minimumRecommendedCapacityPerLegKg: rounded(tensionPerLegKg * DESIGN_FACTOR, 2),
  }
}
