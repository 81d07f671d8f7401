import { Refusal } from '../http.ts'

/** Why a request about accounts was refused, as the client library reads it. */
export const refusal = (status: number, code: string, message: string) =>
  new Refusal(status, { code: status, error_code: code, msg: message })

export const tooOften = () => refusal(429, 'over_request_rate_limit', 'Request rate limit reached')
