import { resultBadge, verdictOf } from '../engineering/resultBadge'
import type { LiftPlanCalculation, LiftPlanGap } from '../liftPlanService'

/**
 * Runs that failed and were not repeated under their own label. A lift with two cranes has one for each, and only the
 * newest run of a calculator keeps a plan from being sent: it may also stand for another crane.
 */
export function failedRuns(calculations: LiftPlanCalculation[]): LiftPlanGap[] {
  const newest = new Map(calculations.map((run) => [`${run.calculatorKey} ${run.label}`, run]))
  return [...newest.values()]
    .filter((run) => resultBadge(run) === 'REJECTED')
    .map((run) => ({
      code: 'CALCULATION_NOT_VALID',
      calculator: run.calculatorKey,
      label: run.label,
      check: verdictOf(run),
    }))
}
