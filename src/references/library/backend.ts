/*
 * Creates the service object through which readReferences sends its queries.
 */
import { backendService } from '@/core/backendService'

export const library = backendService({ unavailable: 'Reference Library service unavailable.' })
