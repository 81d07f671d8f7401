import type { GoverningLimitsState } from '@/policies/useGoverningLimits'
import { calculatorOf } from '../calculatorKeys'
import { taskRepository } from '../taskRepository'
import { inputsFor, type Check } from './activityForm'

/** A result that the backend refused, for the task's page to name. */
export interface UnrecordedResult {
  kind: Check['kind']
  message: string
}

/** Calculates what can be calculated and records it on the task, one after another, as the task lists it. */
export async function recordResults(
  taskId: string,
  checks: Check[],
  { values, snapshot }: Pick<GoverningLimitsState, 'values' | 'snapshot'>,
) {
  const unrecorded: UnrecordedResult[] = []
  for (const check of checks) {
    const inputs = inputsFor(check)
    if (!inputs) continue
    const { kind, isGoverned } = check
    const outputs = {
      kind,
      ...check.calculate(inputs, values),
      ...(isGoverned && { governingLimits: snapshot }),
    }
    const { success, message } = await taskRepository.recordCalculation({
      taskId,
      ...calculatorOf(kind),
      inputs,
      outputs,
    })
    if (!success) unrecorded.push({ kind, message })
  }
  return unrecorded
}
