import { resultBadge, verdictOf } from '../engineering/resultBadge'
import type { LiftPlanCalculation, LiftPlanGap } from '../liftPlanService'

/** Runs that were not repeated under their own label. A lift with two cranes has one for each. */
export const newestRuns = (calculations: LiftPlanCalculation[]) => [
  ...new Map(calculations.map((run) => [`${run.calculatorKey} ${run.label}`, run])).values(),
]

/**
 * Those of them that failed. Only the newest run of a calculator keeps a plan from being sent: it may also stand for
 * another crane.
 */
export const failedRuns = (calculations: LiftPlanCalculation[]): LiftPlanGap[] =>
  newestRuns(calculations)
    .filter((run) => resultBadge(run) === 'REJECTED')
    .map((run) => ({
      code: 'CALCULATION_NOT_VALID',
      calculator: run.calculatorKey,
      label: run.label,
      check: verdictOf(run),
    }))
