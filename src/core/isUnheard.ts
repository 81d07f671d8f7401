import { authService, sessionHere } from './authService'
import { type ServiceResult, UNANSWERED } from './serviceResult'

/**
 * Whether the same request may be sent again: nobody answered, or the session that it was sent under has ended, elsewhere or
 * because its author has signed out. They may have signed in again since.
 */
export const isUnheard = async ({ success, code }: ServiceResult<unknown>, session: string | undefined) =>
  code === UNANSWERED ||
  (!success && session !== undefined && ((await authService.hasEnded()) || session !== sessionHere()))
