import type { Local } from '../http.ts'
import { sealed, unsealed } from '../tokens.ts'
import { refuseLink } from './refusal.ts'

/** What a link allows whoever holds it to do. */
export interface Grant {
  /** The one address that it opens. */
  address: string
  /** When it ends, in milliseconds since 1970. */
  until: number
}

const keyOf = (local: Local) => `${local.secret} for links to files`

export const sealGrant = (local: Local, grant: Grant) =>
  sealed(Buffer.from(JSON.stringify(grant)).toString('base64url'), keyOf(local))

/** What the request's link allows, if it is one of ours, made for this address, and has not ended. */
export function readGrant<T extends Grant>(local: Local, request: Request, address: string): T {
  const token = new URL(request.url).searchParams.get('token') ?? ''
  const content = unsealed(token, keyOf(local))
  if (content === undefined) throw refuseLink()
  const grant = JSON.parse(Buffer.from(content, 'base64url').toString()) as T
  if (grant.address !== address || grant.until <= Date.now()) throw refuseLink()
  return grant
}
