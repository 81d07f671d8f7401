import i18next from 'i18next'
import { flattestLeg } from '../engineering/doubtAbout'
import type { LiftPlan } from '../liftPlanService'
import { nameOfRun } from './describeLiftPlanGap'
import { newestRuns } from './failedRuns'
import { hasNoUnit, numbersIn, weightIn } from './liftPlanFields'

/**
 * Where the numbers of one lift are not for the same lift. A crane carries less the further out it reaches, and slings less
 * the flatter they hang. A load may differ as long as all calculations would pass with the heaviest one. A wind of 38 may be
 * 10 m/s or 20.
 */
export function doubtsAboutPlan({ details, calculations }: Pick<LiftPlan, 'details' | 'calculations'>) {
  const runs = newestRuns(calculations)
  const radius = Math.max(...numbersIn(details.radiusM))
  const angle = Math.min(...numbersIn(details.slingAngleDeg))
  // Slings above and below a beam hang differently.
  const flattest = Math.min(...runs.map(({ slingInputs }) => flattestLeg(slingInputs)))
  const cranes = runs.filter(({ calculatorKey }) => calculatorKey === 'crane-capacity')
  // Two cranes share the load, and each was calculated for its part.
  const isShared = cranes.length > 1
  const weight = weightIn(details.verifiedWeightSource)
  const load = Math.max(
    ...runs.map(({ loadKg, result }) => loadKg ?? ((!isShared && Number(result?.totalMassKg)) || 0)),
  )
  const heaviest = isShared ? load : Math.max(load, weight)
  return [
    ...runs.map(
      ({ radiusM }) =>
        radiusM !== null &&
        radius > radiusM &&
        i18next.t('engineering:doubt.radius', { calculated: radiusM, planned: radius }),
    ),
    angle < flattest &&
      flattest < Infinity &&
      i18next.t('engineering:doubt.angle', { calculated: flattest, planned: angle }),
    ...runs.map(
      ({ calculatorKey, label, loadKg, heaviestLoadKg }) =>
        loadKg !== null &&
        heaviestLoadKg !== null &&
        heaviest > Math.max(loadKg, heaviestLoadKg) &&
        i18next.t(heaviest > load ? 'engineering:doubt.weight' : 'engineering:doubt.load', {
          name: nameOfRun(calculatorKey, label),
          calculated: loadKg,
          planned: heaviest,
        }),
    ),
    // Once one is faster, the other carries more than its part. One crane that was calculated twice carries about the whole load.
    isShared &&
      cranes.every(({ loadKg }) => Number(loadKg) < 0.9 * weight) &&
      cranes.some(({ result }) => Number(result?.utilization) > 0.75) &&
      i18next.t('engineering:doubt.shared'),
    hasNoUnit(details.windLimit) && i18next.t('engineering:doubt.windLimit', { limit: details.windLimit }),
  ].filter((doubt) => typeof doubt === 'string')
}
