import { Refusal } from '../http.ts'

/** As the client library reads it: the answer is always a 400, and its body tells which refusal it is. */
const refusal = (status: number, error: string, message: string) =>
  new Refusal(400, { statusCode: String(status), error, message })

export const refuseRequest = (message: string) => refusal(400, 'InvalidRequest', message)
/** Left out without a word they would go unnoticed. */
export const refuseMetadata = () => refuseRequest('npm start keeps no metadata of files')
export const refuseName = (name: string) => refusal(400, 'InvalidKey', `Invalid key: ${name}`)
export const refuseLink = () => refusal(400, 'InvalidJWT', 'The link is invalid or has expired')
export const refuseMissing = () => refusal(404, 'not_found', 'Object not found')
export const refuseBucket = () => refusal(404, 'Bucket not found', 'Bucket not found')
export const refuseSize = () =>
  refusal(413, 'Payload too large', 'The object exceeded the maximum allowed size')
export const refuseType = (type: string) =>
  refusal(415, 'invalid_mime_type', `mime type ${type} is not supported`)

/** What the database refuses on `storage.objects` is said as a refusal too; anything else is a fault. */
export function refusalOf(error: unknown): unknown {
  const { code, message = '' } = error as { code?: string; message?: string }
  if (code === '42501') return refusal(403, 'Unauthorized', message)
  if (code === '23505') return refusal(409, 'Duplicate', 'The resource already exists')
  if (code === 'ECONNRESET') return refuseRequest('The upload broke off')
  // What cannot be a name or a number, such as a text with a zero byte.
  if (code?.startsWith('22')) return refuseRequest(message)
  return error
}
