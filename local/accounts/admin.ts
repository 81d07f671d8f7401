/*
 * Opens an account or changes a known one's password, only for callers with the service role. The
 * id from the path decides: without one an account is added first, and from there both cases take
 * the same steps, so a password is set in the same way and the stored row is read back for the
 * answer.
 */
import type { Transaction } from '../postgres/database.ts'
import { describe, readAccount } from './account.ts'
import { type Asked, refuseMore } from './asked.ts'
import { setPassword } from './passwords.ts'
import { refusal } from './refusal.ts'

/** What our own serverless functions may do: open an account, or give a known one a new password. */
export function saveAccount(asked: Asked) {
  const { caller, local, id: known, text } = asked
  if (caller.role !== 'service_role') throw refusal(403, 'not_admin', 'User not allowed')
  refuseMore(asked, ['email', 'password', 'email_confirm'])
  return local.database.asHost(async (transaction) => {
    const id = known || (await addAccount(transaction, text('email')))
    // Emails are stored in lower case, so an account just opened with capitals in its email passes
    // this check too.
    if (text('email') && text('email').toLowerCase() !== (await readAccount(transaction, id)).email) {
      throw refusal(400, 'not_offered', 'npm start does not offer to change an email')
    }
    if (text('password')) await setPassword(transaction, id, text('password'))
    return describe(await readAccount(transaction, id))
  })
}

async function addAccount(transaction: Transaction, email: string): Promise<string> {
  if (!/^\S+@\S+$/.test(email)) throw refusal(400, 'validation_failed', 'An email address is required')
  const { rows } = await transaction.query<{ id: string }>(
    `insert into auth.users (aud, role, email, email_confirmed_at, raw_app_meta_data)
     values ('authenticated', 'authenticated', lower($1), now(), '{"provider": "email", "providers": ["email"]}')
     on conflict (lower(email)) do nothing returning id`,
    [email],
  )
  // When the email is taken, `on conflict do nothing` returns no row instead of an error, and that
  // is how a duplicate shows.
  if (!rows[0]) {
    throw refusal(422, 'email_exists', 'A user with this email address has already been registered')
  }
  await transaction.query(
    `insert into auth.identities (provider_id, user_id, identity_data, provider)
     select id::text, id, jsonb_build_object('sub', id, 'email', email, 'email_verified', true), 'email'
     from auth.users where id = $1`,
    [rows[0].id],
  )
  return rows[0].id
}
