import { backendService } from '@/core/backendService'
import { WITHOUT_ANSWER } from '@/core/isOfflineError'

export const tasks = backendService({ unavailable: 'Task service unavailable.' })
/** For what is kept and sent again when nobody answers. A gateway that answers in the backend's place is no answer. */
export const calculations = backendService({ unavailable: WITHOUT_ANSWER })
export const evidence = backendService({ unavailable: 'Evidence service unavailable.' })
export const analysis = backendService({ unavailable: 'Analysis service unavailable.' })
export const qrCodes = backendService({ unavailable: 'QR service unavailable.' })
