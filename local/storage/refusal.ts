import { json } from '../http.ts'

/** Why a request for files was refused, as the client library reads it. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
  ) {
    super(message)
  }

  /** The answer itself is always a 400; which refusal it is stands in its body. */
  get response() {
    return json({ statusCode: String(this.status), error: this.code, message: this.message }, 400)
  }
}

export const refuseName = (name: string) => new Refusal(400, 'InvalidKey', `Invalid key: ${name}`)
export const refuseMissing = () => new Refusal(404, 'not_found', 'Object not found')
export const refuseLink = () => new Refusal(400, 'InvalidJWT', 'The link is invalid or has expired')
export const refuseSize = () =>
  new Refusal(413, 'Payload too large', 'The object exceeded the maximum allowed size')
export const refuseType = (type: string) =>
  new Refusal(415, 'invalid_mime_type', `mime type ${type} is not supported`)

/** What the database refused on `storage.objects`; anything else is a fault of ours. */
export function refusalOf(error: unknown): Refusal | undefined {
  if (error instanceof Refusal) return error
  const { code, message } = error as { code?: string; message?: string }
  if (code === '42501') return new Refusal(403, 'Unauthorized', message ?? 'Not allowed')
  if (code === '23505') return new Refusal(409, 'Duplicate', 'The resource already exists')
  if (code === '23503') return new Refusal(404, 'Bucket not found', 'Bucket not found')
  return undefined
}
