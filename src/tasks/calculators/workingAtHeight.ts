/*
 * Answers two questions about work at height: whether protection is needed at a given height, and
 * whether a fall would end above the ground. Both validate their input first and take their limits
 * from the company's values, or from LAW where none is given. The limits used are returned beside
 * the verdicts so that a result can be explained later.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove, isAtLeast, rounded } from './comparisons'

/** Whether anybody up here must be kept from falling, 29 CFR 1926.501(b)(1): from 6 ft on. */
export function fallProtectionTrigger(
  { workingHeightM }: { workingHeightM: number },
  { fallProtectionTriggerM = LAW.fallProtectionTriggerM }: GoverningValues = {},
) {
  check({ workingHeightM }, 'must be a finite number', 'must not be negative')
  return {
    workingHeightM,
    triggerM: fallProtectionTriggerM,
    fallProtectionRequired: isAtLeast(workingHeightM, fallProtectionTriggerM),
  }
}

interface FallClearanceInputs {
  freeFallDistanceM: number
  decelerationDistanceM: number
  workerHeightM: number
  dRingAndHarnessStretchM: number
  safetyFactorM: number
  availableClearanceM: number
}

/** Whether a falling worker stops before the ground, within the limits of 29 CFR 1926.502(d)(16). */
export function fallClearance(
  inputs: FallClearanceInputs,
  {
    maxFreeFallM = LAW.maxFreeFallM,
    maxDecelerationDistanceM = LAW.maxDecelerationDistanceM,
  }: GoverningValues = {},
) {
  const { freeFallDistanceM, decelerationDistanceM, workerHeightM } = inputs
  const { dRingAndHarnessStretchM, safetyFactorM, availableClearanceM } = inputs
  // Whatever is listed here is added to the required clearance. The available clearance must stay
  // out of it, as it is what the sum is compared with.
  const belowTheAnchor = {
    freeFallDistanceM,
    decelerationDistanceM,
    workerHeightM,
    dRingAndHarnessStretchM,
    safetyFactorM,
  }
  // The spread puts the available clearance last, so a fault in one of the five distances is
  // reported before a fault in it.
  check({ ...belowTheAnchor, availableClearanceM }, 'must be a finite number', 'must not be negative')
  // Zero passes the check above; a worker's height needs this stricter one.
  check({ workerHeightM }, 'must be a positive number')
  // No start value is needed because the object has five fixed entries and is never empty.
  const requiredClearanceM = Object.values(belowTheAnchor).reduce((sum, distance) => sum + distance)
  // Despite the name, the limit is the governing one: with a company limit of 1.2, a fall of 1.8
  // sets this flag.
  const freeFallExceedsOshaLimit = isAbove(freeFallDistanceM, maxFreeFallM)
  const decelerationDistanceExceedsOshaLimit = isAbove(decelerationDistanceM, maxDecelerationDistanceM)
  // The verdict uses the unrounded sum and rounding is left to the shown figures. A negative
  // margin is the missing distance: 5.5 available against 5.5668 gives -0.07.
  return {
    requiredClearanceM: rounded(requiredClearanceM, 2),
    compliant:
      isAtLeast(availableClearanceM, requiredClearanceM) &&
      !freeFallExceedsOshaLimit &&
      !decelerationDistanceExceedsOshaLimit,
    marginM: rounded(availableClearanceM - requiredClearanceM, 2),
    freeFallExceedsOshaLimit,
    decelerationDistanceExceedsOshaLimit,
    freeFallLimitM: maxFreeFallM,
    decelerationLimitM: maxDecelerationDistanceM,
  }
}
