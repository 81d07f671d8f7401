/*
 * Turns one distance and two flags into a fire watch decision with its durations. The demand to
 * move or protect combustibles is derived first, and the watch follows from that demand or from
 * openings. Radius and duration can be replaced by governing values, while the OSHA minimum is
 * fixed here and reported beside the governing duration.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtMost } from './comparisons'

const OSHA_WATCH_MINUTES = 30

interface HotWorkInputs {
  nearestCombustibleDistanceM: number
  wallOrFloorOpeningsWithinRadius: boolean
  combustibleConstructionContact: boolean
}

/** Whether somebody must watch for fire, and for how long after the work: 29 CFR 1910.252(a)(2), NFPA 51B. */
export function hotWorkFireWatch(
  {
    nearestCombustibleDistanceM,
    wallOrFloorOpeningsWithinRadius,
    combustibleConstructionContact,
  }: HotWorkInputs,
  {
    hotWorkClearanceRadiusM = LAW.hotWorkClearanceRadiusM,
    fireWatchAfterWorkMinutes = LAW.fireWatchAfterWorkMinutes,
  }: GoverningValues = {},
) {
  check({ nearestCombustibleDistanceM }, 'must be a non-negative finite number')
  // Contact decides at whatever distance; otherwise a combustible exactly on the radius still
  // counts as within it.
  const combustiblesMustBeRelocatedOrProtected =
    combustibleConstructionContact || isAtMost(nearestCombustibleDistanceM, hotWorkClearanceRadiusM)
  // Openings add a watch without changing the demand on combustibles.
  const fireWatchRequired = combustiblesMustBeRelocatedOrProtected || wallOrFloorOpeningsWithinRadius
  return {
    fireWatchRequired,
    combustiblesMustBeRelocatedOrProtected,
    minimumFireWatchDurationAfterWorkMinutes: fireWatchRequired ? fireWatchAfterWorkMinutes : 0,
    oshaMinimumFireWatchDurationMinutes: fireWatchRequired ? OSHA_WATCH_MINUTES : 0,
    clearanceRadiusM: hotWorkClearanceRadiusM,
  }
}
