/*
 * Creates the backend services that the repository modules share, each with its own message for
 * when it is unavailable.
 */
import { backendService } from '@/core/backendService'

export const tasks = backendService({ unavailable: 'Task service unavailable.' })
export const evidence = backendService({ unavailable: 'Evidence service unavailable.' })
export const analysis = backendService({ unavailable: 'Analysis service unavailable.' })
export const qrCodes = backendService({ unavailable: 'QR service unavailable.' })
