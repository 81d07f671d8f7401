/** What every service operation answers: services never throw to a screen. */
export type ServiceResult<T = null> =
  | { success: true; message: null; data: T }
  | { success: false; message: string; data: null }

export function ok(): ServiceResult
export function ok<T>(data: T): ServiceResult<T>
export function ok(data: unknown = null): ServiceResult<unknown> {
  return { success: true, message: null, data }
}

export const fail = (message: string): ServiceResult<never> => ({ success: false, message, data: null })
