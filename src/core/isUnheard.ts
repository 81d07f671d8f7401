import { authService } from './authService'
import { type ServiceResult, UNANSWERED } from './serviceResult'

/** Whether `sender` may send the same request again: nobody answered, or their session had ended elsewhere. */
export const isUnheard = async ({ success, code }: ServiceResult<unknown>, sender: string | undefined) =>
  code === UNANSWERED || (!success && sender !== undefined && (await authService.hasEnded()))
