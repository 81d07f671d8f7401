import { createHmac, timingSafeEqual } from 'node:crypto'
import type { Local } from '../http.ts'
import { refuseLink } from './refusal.ts'

/** What a link allows whoever holds it to do. */
export interface Grant {
  /** The one address that it opens. */
  address: string
  /** When it ends, in milliseconds since 1970. */
  until: number
}

// A key of its own, so that a link is no sign-in token and a sign-in token opens no link.
const signatureOf = (local: Local, content: string) =>
  createHmac('sha256', `${local.secret} links to files`).update(content).digest()

export function signGrant(local: Local, grant: Grant): string {
  const content = Buffer.from(JSON.stringify(grant)).toString('base64url')
  return `${content}.${signatureOf(local, content).toString('base64url')}`
}

/** What the request's link allows, if it is one of ours, made for this address, and still runs. */
export function readGrant<T extends Grant>(local: Local, request: Request, address: string): T {
  const [content = '', signature = ''] = (new URL(request.url).searchParams.get('token') ?? '').split('.')
  const given = Buffer.from(signature, 'base64url')
  const ours = signatureOf(local, content)
  if (given.length !== ours.length || !timingSafeEqual(given, ours)) throw refuseLink()
  const grant = JSON.parse(Buffer.from(content, 'base64url').toString()) as T
  if (grant.address !== address || grant.until <= Date.now()) throw refuseLink()
  return grant
}
