import { createUrgentCalls } from '@/core/createUrgentCalls'
import { permitExtrasService } from './permitExtrasService'

/** What somebody who works alone calls out, until it has arrived. */
export const callsForHelp = createUrgentCalls<{ permitId: string; note: string }>(
  'norva_calls_for_help',
  ({ permitId, note }, id, signal) => permitExtrasService.callForHelp(permitId, note, id, signal),
)
