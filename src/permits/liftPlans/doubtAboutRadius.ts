import i18next from 'i18next'
import type { LiftPlan, LiftPlanCalculation } from '../liftPlanService'
import { numberIn } from './liftPlanFields'

/** A crane carries less the further out it reaches, and the plan says how far that is. */
export function doubtAboutRadius({ radiusM }: LiftPlanCalculation, { details }: Pick<LiftPlan, 'details'>) {
  const planned = numberIn(details.radiusM)
  return radiusM !== null && planned > radiusM
    ? i18next.t('engineering:doubt.radius', { calculated: radiusM, planned })
    : ''
}
