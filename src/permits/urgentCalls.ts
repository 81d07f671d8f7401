import { backendService } from '@/core/backendService'
import { createUrgentCalls } from '@/core/createUrgentCalls'

// Every page sends these, so they bring nothing else of permits along.
const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** What somebody who works alone calls out, until it has arrived. */
export const callsForHelp = createUrgentCalls<{ permitId: string; note: string }>(
  'norva_calls_for_help',
  ({ permitId, note }, { id, signal, timed }) =>
    backend.act(
      'check_in_norva_site_safety_lone_worker',
      { p_permit_id: permitId, p_status: 'HELP', p_note: timed(note), p_capture_id: id },
      { signal },
    ),
)

/** Work that somebody has stopped, until the backend knows of it. */
export const stopCalls = createUrgentCalls<{
  permitId: string
  payload: { reason?: string; trigger?: string }
}>('norva_stops_of_work', ({ permitId, payload }, { id, signal, timed }) =>
  backend.act(
    'transition_norva_site_safety_permit',
    {
      p_permit_id: permitId,
      p_action: 'SUSPEND',
      p_payload: { ...payload, reason: timed(payload.reason, payload.trigger) },
      p_idempotency_key: id,
    },
    { signal },
  ),
)
