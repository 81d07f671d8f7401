import { answerOf, backend, sendAll, type Queue } from './sending'

/** The backend answers a calculation that it has already with the one it has. */
export const syncPendingCalculations = (queue: Queue) =>
  sendAll(queue, 'pendingCalculations', (calculation) =>
    answerOf(
      backend.call(
        'record_norva_site_safety_calculation',
        {
          p_task_id: calculation.localTaskId,
          p_calculator_key: calculation.calculatorKey,
          p_calculator_version: calculation.calculatorVersion,
          p_inputs: calculation.inputs,
          p_outputs: calculation.outputs,
        },
        { unconfirmed: 'Unable to sync this calculation.' },
      ),
    ),
  )
