/*
 * Judges the drop and the angle of a debris chute independently and asks for a discharge gate as
 * soon as one of them is past its limit. The drop limit can be replaced by a company's, the angle
 * limit cannot.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove } from './comparisons'

const STEEP_CHUTE_DEG = 45

/** How debris may come down, 29 CFR 1926.252(a) for the drop and 1926.852(a) for the chute. */
export function demolitionChuteSafety(
  {
    dropDistanceM,
    chuteAngleFromHorizontalDeg: angle,
  }: { dropDistanceM: number; chuteAngleFromHorizontalDeg?: number | null },
  { chuteDropTriggerM = LAW.chuteDropTriggerM }: GoverningValues = {},
) {
  // NaN breaks both rules and is reported under the first; -1 is finite and is reported under the
  // second.
  check({ dropDistanceM }, 'must be a finite number', 'must be zero or a positive number')
  // The range is written as a negation so that NaN is refused too: NaN >= 0 is false, and the
  // negation makes it true. A test for angle < 0 || angle > 90 would let it pass.
  if (angle != null && !(angle >= 0 && angle <= 90)) {
    throw new Error('chuteAngleFromHorizontalDeg must be between 0 and 90.')
  }
  const enclosedChuteRequired = isAbove(dropDistanceM, chuteDropTriggerM)
  // 45 degrees exactly is not steep, 46 is.
  const chuteSectionMustBeFullyEnclosed = angle != null && isAbove(angle, STEEP_CHUTE_DEG)
  return {
    enclosedChuteRequired,
    chuteSectionMustBeFullyEnclosed,
    requiresControlledDischargeGate: enclosedChuteRequired || chuteSectionMustBeFullyEnclosed,
  }
}
