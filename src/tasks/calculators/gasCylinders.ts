/*
 * Judges two separate matters, how stored cylinders are kept apart and what pressure a hose must
 * be tested at, each only when its inputs are there. The exported function spreads the partial
 * results into one object, so a matter without inputs adds no keys. Storage is tried by distance
 * and by barrier, and passing either one is enough. The required separation comes from the
 * governing values or else from LAW, while the barrier figures are fixed here.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtLeast } from './comparisons'

const BARRIER_HEIGHT_M = 1.524
const BARRIER_RATING_HOURS = 0.5
const LEAST_TEST_PRESSURE_PSI = 300
const BAR_PER_PSI = 0.0689476

interface GasCylinderInputs {
  oxygenSeparationM?: number | null
  barrierPresent?: boolean | null
  barrierHeightM?: number | null
  barrierFireRatingHours?: number | null
  hoseNormalPressurePsi?: number | null
}

function judgeDistance(oxygenSeparationM: number, requiredSeparationM: number) {
  check({ oxygenSeparationM }, 'must be zero or a positive number')
  return { distanceCompliant: isAtLeast(oxygenSeparationM, requiredSeparationM) }
}

function judgeBarrier({ barrierHeightM, barrierFireRatingHours }: GasCylinderInputs) {
  // Zero passes this guard and is judged as a failing barrier; only null and undefined throw.
  if (barrierHeightM == null || barrierFireRatingHours == null) {
    throw new Error('barrierHeightM and barrierFireRatingHours are required when barrierPresent is true.')
  }
  check({ barrierHeightM, barrierFireRatingHours }, 'must be zero or a positive number')
  return {
    barrierCompliant:
      isAtLeast(barrierHeightM, BARRIER_HEIGHT_M) && isAtLeast(barrierFireRatingHours, BARRIER_RATING_HOURS),
  }
}

/** Distance or wall between oxygen and fuel gas, 29 CFR 1926.350(a)(10): either one is enough. */
function judgeStorage(inputs: GasCylinderInputs, requiredSeparationM: number) {
  const { oxygenSeparationM, barrierPresent } = inputs
  const byDistance = oxygenSeparationM != null && judgeDistance(oxygenSeparationM, requiredSeparationM)
  // Both ways are judged even when the distance already passes, so a barrier marked present
  // without its height or rating throws in that case too.
  const byBarrier = barrierPresent === true && judgeBarrier(inputs)
  return {
    requiredSeparationM,
    ...byDistance,
    ...byBarrier,
    storageSeparationCompliant:
      (byDistance && byDistance.distanceCompliant) || (byBarrier && byBarrier.barrierCompliant),
  }
}

/** 29 CFR 1926.350(f)(3): twice the normal pressure, and never less than 300 psi. */
function testPressureFor(hoseNormalPressurePsi: number) {
  check({ hoseNormalPressurePsi }, 'must be a positive number')
  // A hose at 100 psi would need 200, so the floor lifts it to 300; one at 200 psi needs 400. The
  // floor decides below 150 psi.
  const hoseTestPressurePsi = Math.max(2 * hoseNormalPressurePsi, LEAST_TEST_PRESSURE_PSI)
  return { hoseTestPressurePsi, hoseTestPressureBar: hoseTestPressurePsi * BAR_PER_PSI }
}

/** Whether stored cylinders stand apart, and what pressure a worn hose must bear before it is used again. */
export function gasCylinderCompliance(
  inputs: GasCylinderInputs,
  { gasOxyFuelSeparationM = LAW.gasOxyFuelSeparationM }: GoverningValues = {},
) {
  const { oxygenSeparationM, barrierPresent, hoseNormalPressurePsi } = inputs
  // Spreading false adds nothing. With no distance and barrierPresent false, storage is therefore
  // left out of the result, not reported as failing.
  return {
    ...((oxygenSeparationM != null || barrierPresent) && judgeStorage(inputs, gasOxyFuelSeparationM)),
    ...(hoseNormalPressurePsi != null && testPressureFor(hoseNormalPressurePsi)),
  }
}
