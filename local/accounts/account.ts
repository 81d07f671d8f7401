/*
 * Reads the row of an account and shapes it into the user object that is answered. Since the query
 * takes every column, the password's hash among them, `describe` names each field it passes on
 * instead of spreading the row.
 */
import type { Transaction } from '../postgres/database.ts'
import { refusal } from './refusal.ts'

interface Account {
  id: string
  email: string
  raw_app_meta_data: object
  raw_user_meta_data: object
  email_confirmed_at: string
  last_sign_in_at: string
  created_at: string
  updated_at: string
  banned_until: Date | null
}

/** What others may know of an account, as the client library expects it. */
export const describe = ({ raw_app_meta_data, raw_user_meta_data, ...account }: Account) => ({
  id: account.id,
  aud: 'authenticated',
  role: 'authenticated',
  email: account.email,
  email_confirmed_at: account.email_confirmed_at,
  last_sign_in_at: account.last_sign_in_at,
  app_metadata: raw_app_meta_data,
  user_metadata: raw_user_meta_data,
  identities: [],
  created_at: account.created_at,
  updated_at: account.updated_at,
  is_anonymous: false,
})

export async function readAccount(transaction: Transaction, id: string): Promise<Account> {
  const { rows } = await transaction.query<Account>('select * from auth.users where id = $1', [id])
  // An id without a row is refused here, so callers can use the account without checking.
  if (!rows[0]) throw refusal(404, 'user_not_found', 'User not found')
  return rows[0]
}
