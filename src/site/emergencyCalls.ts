import { createUrgentCalls } from '@/core/createUrgentCalls'
import { safetyRecordsService } from '@/registers/safetyRecordsService'

/** The emergencies that somebody reports, whichever button they press, until they have arrived. */
export const emergencyCalls = createUrgentCalls<string>(
  'norva_emergency_calls',
  (description, { id, signal, timed }) =>
    safetyRecordsService.reportEmergency(timed(description), id, signal),
)
