import { queuePendingCalculation } from '@/offline/offlineQueue'
import { withPatience } from '@/core/patience'
import { ok, type ServiceResult, UNANSWERED } from '@/core/serviceResult'
import type { NewCalculation } from './records'
import { tasks } from './services'
import { hasToWait } from './whereabouts'

type Recorded = ServiceResult<{ calculationId: string | null }>

const queue = ({ taskId, ...calculation }: NewCalculation): Promise<Recorded> =>
  tasks.attempt(async () => {
    await queuePendingCalculation({ localTaskId: taskId, ...calculation })
    return ok({ calculationId: null })
  })

/**
 * Records a result on its task, or keeps it on this device until that can be done. One whose answer was lost, or does
 * not come, is kept too: the backend knows a repeat when it sees one.
 */
export async function recordCalculation(calculation: NewCalculation): Promise<Recorded> {
  if (hasToWait(calculation.taskId)) return queue(calculation)
  const recorded = await withPatience<Recorded>(
    tasks.call(
      'record_norva_site_safety_calculation',
      {
        p_task_id: calculation.taskId,
        p_calculator_key: calculation.calculatorKey,
        p_calculator_version: calculation.calculatorVersion,
        p_inputs: calculation.inputs,
        p_outputs: calculation.outputs,
      },
      {
        unconfirmed: 'Unable to record this calculation.',
        gives: ({ calculationId }: { calculationId: string }) => ({ calculationId }),
      },
    ),
  )
  return recorded && recorded.code !== UNANSWERED ? recorded : queue(calculation)
}
