import { authService } from './authService'
import { isOfflineError } from './isOfflineError'
import type { ServiceResult } from './serviceResult'

/** Whether `sender` may send the same request again: nobody answered, or their session had ended elsewhere. */
export const isUnheard = async ({ success, message }: ServiceResult<unknown>, sender: string | undefined) =>
  !success && (isOfflineError(message) || (sender !== undefined && (await authService.hasEnded())))
