/*
 * Judges a ladder's base, its reach above the landing and its load independently, and spreads the
 * results into one object, so a skipped judgement leaves no keys. An input refused in one
 * judgement throws, and the results of the others are lost with it. Only the landing minimum can
 * be replaced by a governing value; the ratio, its tolerance and the load multipliers are fixed
 * here.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtLeast, isAtMost } from './comparisons'

/** Working length to base distance: four to one, and half a part either way. */
const BASE_RATIO = 4
/**
 * Ratios from 3.5 to 4.5 pass, both ends included. For a working length of 4 m the foot may stand
 * about 0.89 m to 1.14 m out.
 */
const BASE_RATIO_TOLERANCE = 0.5
const LOAD_MULTIPLIER = 4
const LOAD_MULTIPLIER_TYPE_1A = 3.3

/** A check runs when all of its own inputs are there. */
interface LadderInputs {
  workingLengthM?: number | null
  baseDistanceM?: number | null
  landingExtensionM?: number | null
  ratedCapacityKg?: number | null
  maxIntendedLoadKg?: number | null
  isExtraHeavyDutyType1A?: boolean | null
}

function judgeBase(workingLengthM: number, baseDistanceM: number) {
  // Both values are tested for being finite before either is tested for its sign, so a zero length
  // with a NaN base is reported as the NaN.
  check({ workingLengthM, baseDistanceM }, 'must be a finite number')
  check({ workingLengthM, baseDistanceM }, 'must be a positive number')
  // A base longer than the ladder would give acos an argument above 1 and the angle would be NaN.
  // Equal lengths go through, with an angle of 0.
  if (baseDistanceM > workingLengthM) {
    throw new Error('baseDistanceM cannot exceed workingLengthM (not a valid ladder triangle).')
  }
  const ratio = workingLengthM / baseDistanceM
  return {
    requiredBaseDistanceM: workingLengthM / BASE_RATIO,
    actualAngleFromHorizontalDeg: (Math.acos(baseDistanceM / workingLengthM) * 180) / Math.PI,
    baseSetupCompliant: isAtMost(Math.abs(ratio - BASE_RATIO), BASE_RATIO_TOLERANCE),
  }
}

function judgeLanding(landingExtensionM: number, minimumM: number) {
  check({ landingExtensionM }, 'must be a finite number', 'must be zero or a positive number')
  return { landingExtensionCompliant: isAtLeast(landingExtensionM, minimumM) }
}

function judgeLoad(ratedCapacityKg: number, maxIntendedLoadKg: number, isType1A: boolean) {
  check({ ratedCapacityKg, maxIntendedLoadKg }, 'must be a finite number')
  check({ ratedCapacityKg, maxIntendedLoadKg }, 'must be a positive number')
  // For a load of 100 kg the capacity must reach 330 kg with Type 1A and 400 kg without.
  const requiredLoadMultiplier = isType1A ? LOAD_MULTIPLIER_TYPE_1A : LOAD_MULTIPLIER
  const minimumRequiredCapacityKg = maxIntendedLoadKg * requiredLoadMultiplier
  return {
    requiredLoadMultiplier,
    minimumRequiredCapacityKg,
    loadCapacityCompliant: isAtLeast(ratedCapacityKg, minimumRequiredCapacityKg),
  }
}

/** Whether a ladder stands, reaches and carries as 29 CFR 1926.1053(b)(5), (b)(1) and (a)(1) ask. */
export function ladderSetupCompliance(
  inputs: LadderInputs,
  { ladderLandingExtensionM = LAW.ladderLandingExtensionM }: GoverningValues = {},
) {
  const { workingLengthM, baseDistanceM, landingExtensionM, ratedCapacityKg, maxIntendedLoadKg } = inputs
  // The tests are for null and not for truthiness, so a zero reaches the checks and is refused
  // where it must be positive, instead of being skipped. A missing type counts as not Type 1A,
  // which is the stricter multiplier.
  return {
    ...(workingLengthM != null && baseDistanceM != null && judgeBase(workingLengthM, baseDistanceM)),
    ...(landingExtensionM != null && judgeLanding(landingExtensionM, ladderLandingExtensionM)),
    ...(ratedCapacityKg != null &&
      maxIntendedLoadKg != null &&
      judgeLoad(ratedCapacityKg, maxIntendedLoadKg, inputs.isExtraHeavyDutyType1A ?? false)),
  }
}
