import type { GoverningValues } from '@/limits/limitEvaluation'
import type { GoverningLimitsState } from '@/limits/useGoverningLimits'
import { calculatorOf } from '../calculatorKeys'
import * as calculators from '../calculators/byKind'
import { taskRepository } from '../taskRepository'
import { inputsFor, type Check } from './activityForm'

/** A result that the backend refused, for the task's page to name. */
export interface UnrecordedResult {
  kind: Check['kind']
  message: string
}

const BY_KIND: Record<Check['kind'], (inputs: never, limits: GoverningValues) => object> = { ...calculators }

/** A form's check is held to what its calculator takes. */
export const calculate = (kind: Check['kind'], inputs: object, limits: GoverningValues) =>
  BY_KIND[kind](inputs as never, limits)

/** Calculates what can be calculated and records it on the task, one after another, as the task lists it. */
export async function recordResults(
  taskId: string,
  checks: Check[],
  { values, snapshot, failed }: GoverningLimitsState,
) {
  const unrecorded: UnrecordedResult[] = []
  for (const check of checks) {
    const inputs = inputsFor(check)
    if (!inputs) continue
    const { kind, isGoverned, recorded = (given) => given } = check
    const outputs = {
      kind,
      ...calculate(kind, inputs, values),
      ...(isGoverned && { governingLimits: snapshot, ...(failed && { areOwnLimitsUnread: true }) }),
    }
    const { success, message } = await taskRepository.recordCalculation({
      taskId,
      ...calculatorOf(kind),
      inputs: recorded(inputs) as Record<string, unknown>,
      outputs,
    })
    if (!success) unrecorded.push({ kind, message })
  }
  return unrecorded
}
