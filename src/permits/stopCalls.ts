import { createUrgentCalls } from '@/core/createUrgentCalls'
import { permitExtrasService } from './permitExtrasService'

/** Work that somebody has stopped, until the backend knows of it. */
export const stopCalls = createUrgentCalls<{ permitId: string; payload: object }>(
  'norva_stops_of_work',
  ({ permitId, payload }, id, signal) => permitExtrasService.stopWork(permitId, payload, id, signal),
)
