import { createHmac, timingSafeEqual } from 'node:crypto'
import { type Caller, SIGNED_OUT } from './postgres/database.ts'

/** What signs tokens, and the key of our own serverless functions. */
export interface Keys {
  secret: string
  serviceKey: string
}

export interface Claims extends Record<string, unknown> {
  sub: string
  session_id: string
  role: 'authenticated'
  /** When the token ends, in seconds since 1970. */
  exp: number
}

export class RefusedToken extends Error {
  constructor(readonly hasEnded: boolean) {
    super(hasEnded ? 'The token has ended' : 'The token is none of ours')
  }
}

const HEADER = Buffer.from('{"alg":"HS256","typ":"JWT"}').toString('base64url')

const sign = (content: string, secret: string) => createHmac('sha256', secret).update(content).digest()

export function signToken(claims: Claims, secret: string): string {
  const content = `${HEADER}.${Buffer.from(JSON.stringify(claims)).toString('base64url')}`
  return `${content}.${sign(content, secret).toString('base64url')}`
}

const same = (given: Buffer, ours: Buffer) => given.length === ours.length && timingSafeEqual(given, ours)

/** The header is compared whole, so that a token cannot choose how it is checked. */
function readToken(token: string, secret: string): Claims {
  const [header, payload = '', signature = ''] = token.split('.')
  const ours = sign(`${HEADER}.${payload}`, secret)
  if (header !== HEADER || !same(Buffer.from(signature, 'base64url'), ours)) throw new RefusedToken(false)
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as Claims
  if (claims.exp <= Date.now() / 1000) throw new RefusedToken(true)
  return claims
}

/** Adds what only we can add, so that whoever reads the records cannot use what they find there. */
export const sealed = (content: string, secret: string) =>
  `${content}.${sign(`seal ${content}`, secret).toString('base64url')}`

/** What was sealed, if it was by us. */
export function unsealed(text: string, secret: string): string | undefined {
  const [content = ''] = text.split('.', 1)
  return same(Buffer.from(text), Buffer.from(sealed(content, secret))) ? content : undefined
}

/** Who holds this token or key. The publishable key that the application is built with is no token. */
export function callerWith(token: string, { secret, serviceKey }: Keys): Caller {
  if (!token || token.startsWith('sb_publishable_')) return SIGNED_OUT
  if (same(Buffer.from(token), Buffer.from(serviceKey))) {
    return { role: 'service_role', claims: { role: 'service_role' } }
  }
  return { role: 'authenticated', claims: readToken(token, secret) }
}
