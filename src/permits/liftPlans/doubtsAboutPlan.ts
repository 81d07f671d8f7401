import i18next from 'i18next'
import { flattestLeg } from '../engineering/doubtAbout'
import type { LiftPlan } from '../liftPlanService'
import { nameOfRun } from './describeLiftPlanGap'
import { newestRuns } from './failedRuns'
import { numbersIn, weightIn } from './liftPlanFields'

/**
 * Where the numbers of one lift are not for the same lift. A crane carries less the further out it reaches, and slings less
 * the flatter they hang. A load may differ as long as all calculations would pass with the heaviest one.
 */
export function doubtsAboutPlan({ details, calculations }: Pick<LiftPlan, 'details' | 'calculations'>) {
  const runs = newestRuns(calculations)
  const radius = Math.max(...numbersIn(details.radiusM))
  const angle = Math.min(...numbersIn(details.slingAngleDeg))
  // Slings above and below a beam hang differently.
  const flattest = Math.min(...runs.map(({ slingInputs }) => flattestLeg(slingInputs)))
  // Two cranes share the load, and each was calculated for its part.
  const isShared = runs.filter(({ calculatorKey }) => calculatorKey === 'crane-capacity').length > 1
  const weight = isShared ? 0 : weightIn(details.verifiedWeightSource)
  const load = Math.max(
    ...runs.map(({ loadKg, result }) => loadKg ?? ((!isShared && Number(result?.totalMassKg)) || 0)),
  )
  const heaviest = Math.max(load, weight)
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
  ].filter((doubt) => typeof doubt === 'string')
}
