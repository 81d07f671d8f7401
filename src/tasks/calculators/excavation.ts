/*
 * Answers separate questions about one excavation: its volume, the support of its walls, the way
 * out, tests of the air, the slope and the distance of the spoil. The functions share constants
 * but no state, and they can be called in any order. Each refuses unusable input before it
 * calculates. Where a rule has a governing limit, the law supplies the default and the caller may
 * pass a company's value. The limits differ in whether the exact value counts as reached, so the
 * choice of comparison matters as much as the number.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove, isAtLeast, isBelow } from './comparisons'

/** 20 ft and 4 ft in the round metres that sites measure by. */
const ENGINEER_DESIGN_DEPTH_M = 6.1
/**
 * Used with isAbove, so 1.22 m itself triggers nothing and 1.23 m does.
 */
const ATMOSPHERE_TEST_DEPTH_M = 1.22

/** 29 CFR 1926 Subpart P, Appendix B, Table B-1. */
const MAX_SLOPES = {
  A: { maxSlopeRatioHtoV: 0.75, maxSlopeDegrees: 53 },
  B: { maxSlopeRatioHtoV: 1, maxSlopeDegrees: 45 },
  C: { maxSlopeRatioHtoV: 1.5, maxSlopeDegrees: 34 },
} as const

/**
 * Follows the keys of the table, but the error text in maxSlope lists the letters by hand and must
 * be kept in step.
 */
export type SoilType = keyof typeof MAX_SLOPES

/**
 * The walls are taken as vertical, with two along the length and two along the width. Zero is
 * refused for each side.
 */
export function volume({ lengthM, widthM, depthM }: { lengthM: number; widthM: number; depthM: number }) {
  check({ lengthM, widthM, depthM }, 'must be a positive, finite number')
  return {
    bankVolumeM3: lengthM * widthM * depthM,
    floorAreaM2: lengthM * widthM,
    wallAreaM2: 2 * depthM * (lengthM + widthM),
  }
}

type ProtectiveSystemRequirement =
  | 'NOT_REQUIRED_BELOW_THRESHOLD'
  | 'REQUIRED_STANDARD_DESIGN'
  | 'REQUIRED_ENGINEER_DESIGN'

const NOTES = {
  stableRock:
    'Excavation is made entirely in stable rock - the protective-system requirement does not apply (1926.652(a)(1)(ii)). A competent person must confirm this classification; it is not assumed by this calculator.',
  standardDesign:
    'A protective system (sloping, benching, shoring, or shield/trench box) is required (1926.652(a)).',
  engineerDesign:
    'At or beyond 6.1 m (20 ft): the protective system must be designed by, or based on tabulated data approved by, a registered professional engineer (1926.652(b)/(c)). This calculator does not perform that design.',
}

/**
 * Compares with the law's value to choose the wording. A threshold of 1.2 is named in the note as
 * governing, while the law's own gets the fixed text with feet.
 */
function noteBelow(thresholdM: number) {
  const threshold =
    thresholdM === LAW.protectiveSystemDepthM
      ? 'Below the 1.5 m (5 ft) threshold.'
      : `Below the governing ${thresholdM} m threshold (a policy stricter than OSHA's 1.5 m).`
  return `${threshold} A competent person may still require a protective system based on site conditions - this result does not override that judgment.`
}

/**
 * Returns the code and its note together, so that they cannot drift apart. The order of the tests
 * is part of the rule: rock first, then the shallow depth, then the engineer's depth.
 */
function decideProtection(
  depthM: number,
  inStableRock: boolean,
  thresholdM: number,
): [ProtectiveSystemRequirement, string] {
  // Depth no longer matters here, so 8 m in stable rock gets the code for "below threshold"; the
  // note is what gives the real ground.
  if (inStableRock) return ['NOT_REQUIRED_BELOW_THRESHOLD', NOTES.stableRock]
  if (isBelow(depthM, thresholdM)) return ['NOT_REQUIRED_BELOW_THRESHOLD', noteBelow(thresholdM)]
  // 6.09 m may still use a standard design. 6.1 m is not below the limit and goes on to the
  // engineer's design.
  if (isBelow(depthM, ENGINEER_DESIGN_DEPTH_M)) return ['REQUIRED_STANDARD_DESIGN', NOTES.standardDesign]
  return ['REQUIRED_ENGINEER_DESIGN', NOTES.engineerDesign]
}

/** Whether the walls must be held or sloped, 29 CFR 1926.652. */
export function protectiveSystem(
  { depthM, madeEntirelyInStableRock }: { depthM: number; madeEntirelyInStableRock: boolean },
  { protectiveSystemDepthM = LAW.protectiveSystemDepthM }: GoverningValues = {},
) {
  check({ depthM }, 'must be a positive, finite number')
  // The threshold is passed on even when it is the law's, because the note is chosen by comparing
  // the two.
  const [requirement, notes] = decideProtection(depthM, madeEntirelyInStableRock, protectiveSystemDepthM)
  return { depthM, requirement, madeEntirelyInStableRock, notes }
}

/** Ladders, ramps or stairs out of a trench, 29 CFR 1926.651(c)(2): within 25 ft of travel. */
export function egress(
  { depthM }: { depthM: number },
  {
    egressDepthTriggerM = LAW.egressDepthTriggerM,
    egressMaxTravelM = LAW.egressMaxTravelM,
  }: GoverningValues = {},
) {
  check({ depthM }, 'must be a positive, finite number')
  const egressRequired = isAtLeast(depthM, egressDepthTriggerM)
  // Null means that no travel limit applies, which a caller must not mix up with a limit of 0 m.
  return { depthM, egressRequired, maxLateralTravelM: egressRequired ? egressMaxTravelM : null }
}

/** Tests before entry, 29 CFR 1926.651(g)(1)(i): in excavations greater than 4 ft, so not at 4 ft itself. */
export function atmosphere({ depthM }: { depthM: number }) {
  check({ depthM }, 'must be a positive, finite number')
  return { depthM, depthTriggersEvaluation: isAbove(depthM, ATMOSPHERE_TEST_DEPTH_M) }
}

export function maxSlope({ soilType }: { soilType: SoilType }) {
  // Guards against values that bypass the type at run time. An inherited name such as toString
  // would otherwise yield a function, whose spread adds no slope at all.
  if (!Object.hasOwn(MAX_SLOPES, soilType)) {
    throw new Error(
      `Unknown soil type "${soilType}" - must be one of A, B, C (OSHA Appendix A classification).`,
    )
  }
  return { soilType, ...MAX_SLOPES[soilType] }
}

/** Spoil and equipment kept from the edge, 29 CFR 1926.651(j)(2): at least 2 ft. */
export function spoilSetback(
  { actualSetbackM }: { actualSetbackM: number },
  { spoilSetbackMinM = LAW.spoilSetbackMinM }: GoverningValues = {},
) {
  // Zero is allowed, unlike for the depths above: spoil right at the edge is a real measurement,
  // and it is judged against the minimum.
  check({ actualSetbackM }, 'must be a finite number >= 0')
  return {
    actualSetbackM,
    minimumRequiredM: spoilSetbackMinM,
    compliant: isAtLeast(actualSetbackM, spoilSetbackMinM),
  }
}
