/** What every service operation answers: services never throw to a screen. */
export type ServiceResult<T = null> =
  | { success: true; message: null; data: T; code?: undefined }
  | {
      success: false
      message: string
      data: null
      /** Names the kind of failure, for screens that have more to say about it. */
      code?: string
    }

/** The code of a failure in which nobody has answered: the same request may be sent again. */
export const UNANSWERED = 'UNANSWERED'

/** That of a refusal because somebody else has changed the record since it was read. */
export const OVERTAKEN = 'OVERTAKEN'

export function ok(): ServiceResult
export function ok<T>(data: T): ServiceResult<T>
export function ok(data: unknown = null): ServiceResult<unknown> {
  return { success: true, message: null, data }
}

export const fail = (message: string, code?: string): ServiceResult<never> => ({
  success: false,
  message,
  data: null,
  ...(code && { code }),
})
