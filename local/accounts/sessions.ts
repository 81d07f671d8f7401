import { randomBytes } from 'node:crypto'
import type { Local } from '../http.ts'
import type { Transaction } from '../postgres/database.ts'
import { type Claims, sealed, signToken, unsealed } from '../tokens.ts'
import { describe, readAccount } from './account.ts'
import { refusal } from './refusal.ts'

const TOKEN_SECONDS = 3600

// Each renewal ends the token that it was asked with and gives the next one. Who comes back with an ended token is
// another tab that renewed at the same moment, a phone that lost the answer on the way, or a thief.

/** The records hold only half of what renews a session: the seal is made with our secret. */
async function addRenewal(transaction: Transaction, session: string, parent: string | null = null) {
  const token = randomBytes(16).toString('base64url')
  await transaction.query(
    `insert into auth.refresh_tokens (token, user_id, session_id, parent)
     select $1, user_id, id, $3 from auth.sessions where id = $2`,
    [token, session, parent],
  )
  return token
}

export async function openSession(local: Local, transaction: Transaction, account: string) {
  await transaction.query('update auth.users set last_sign_in_at = now() where id = $1', [account])
  const { rows } = await transaction.query<{ id: string }>(
    'insert into auth.sessions (user_id) values ($1) returning id',
    [account],
  )
  const session = rows[0]!.id
  return grant(local, transaction, account, session, await addRenewal(transaction, session))
}

async function grant(local: Local, transaction: Transaction, id: string, session: string, renewal: string) {
  const account = await readAccount(transaction, id)
  if (account.banned_until && account.banned_until > new Date()) {
    throw refusal(400, 'user_banned', 'User is banned')
  }
  const issued = Math.floor(Date.now() / 1000)
  const user = describe(account)
  const { app_metadata, user_metadata, email } = user
  const claims: Claims = {
    iss: `${local.origin}/auth/v1`,
    sub: id,
    session_id: session,
    role: 'authenticated',
    aud: 'authenticated',
    iat: issued,
    exp: issued + TOKEN_SECONDS,
    email,
    app_metadata,
    user_metadata,
  }
  return {
    access_token: signToken(claims, local.secret),
    token_type: 'bearer',
    expires_in: TOKEN_SECONDS,
    expires_at: claims.exp,
    refresh_token: sealed(renewal, local.secret),
    user,
  }
}

interface Renewal {
  user_id: string
  session_id: string
  revoked: boolean
  /** The one that renews the session now. */
  current: string | null
  /** Its answer was lost, or another tab was a moment faster. */
  is_late: boolean
}

/** Nothing comes of an ended token in strange hands: the whole session ends, for the thief as well. */
export async function renewSession(local: Local, transaction: Transaction, refreshToken: string) {
  const token = unsealed(refreshToken, local.secret)
  const { rows } = await transaction.query<Renewal>(
    `select asked.user_id, asked.session_id, asked.revoked, current.token as current,
       current.parent = asked.token or asked.updated_at > now() - interval '10 seconds' as is_late
     from auth.refresh_tokens as asked
     left join auth.refresh_tokens as current on current.session_id = asked.session_id and not current.revoked
     where asked.token = $1`,
    [token],
  )
  const renewal = rows[0]
  if (!renewal) return undefined
  const { user_id, session_id, revoked, current, is_late } = renewal
  if (revoked && !(current && is_late)) {
    await endSessions(transaction, user_id, 'local', session_id)
    return undefined
  }
  const next = revoked ? current! : await replaceRenewal(transaction, session_id, token!)
  return grant(local, transaction, user_id, session_id, next)
}

async function replaceRenewal(transaction: Transaction, session: string, token: string) {
  await transaction.query(
    'update auth.refresh_tokens set revoked = true, updated_at = now() where token = $1',
    [token],
  )
  await transaction.query(
    `delete from auth.refresh_tokens where session_id = $1 and revoked and updated_at < now() - interval '30 days'`,
    [session],
  )
  return addRenewal(transaction, session, token)
}

/** Ends this session, the account's others, or all of them. */
export async function endSessions(
  transaction: Transaction,
  account: string,
  scope: 'local' | 'others' | 'global',
  session?: string,
): Promise<void> {
  await transaction.query(
    `delete from auth.sessions where user_id = $1
     and case $2 when 'local' then id = $3 when 'others' then id is distinct from $3 else true end`,
    [account, scope, session],
  )
}
