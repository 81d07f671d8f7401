import type { Transaction } from '../postgres/database.ts'
import { refusal } from './refusal.ts'
import { endSessions } from './sessions.ts'

const SHORTEST = 10
/** The hash reads no more bytes than these, so a longer password would promise too much. */
const LONGEST = 72

/** Stands in for the hash of an account that does not exist, so that the answer takes as long. */
const NOBODY = `$2a$10$${'.'.repeat(22)}`

function check(password: string): void {
  if ([...password].length < SHORTEST) {
    throw refusal(422, 'weak_password', `Password should be at least ${SHORTEST} characters.`)
  }
  if (Buffer.byteLength(password) > LONGEST) {
    throw refusal(400, 'validation_failed', `Password cannot be longer than ${LONGEST} bytes.`)
  }
}

/** What a person may choose in place of their old one, and whether it is still surely them. */
export async function refuseOldPassword(
  transaction: Transaction,
  id: string,
  password: string,
  session: string,
) {
  const { rows } = await transaction.query<{ isOld: boolean; isLongAgo: boolean }>(
    `select extensions.crypt($2, encrypted_password) = encrypted_password as "isOld",
       sessions.created_at < now() - interval '1 day' as "isLongAgo"
     from auth.users join auth.sessions on user_id = users.id where users.id = $1 and sessions.id = $3`,
    [id, password, session],
  )
  if (rows[0]?.isLongAgo) {
    throw refusal(400, 'reauthentication_needed', 'Password update requires reauthentication')
  }
  if (rows[0]?.isOld) {
    throw refusal(422, 'same_password', 'New password should be different from the old password.')
  }
}

/** Keeps the password and ends the account's sessions, but for the one given. */
export async function setPassword(transaction: Transaction, id: string, password: string, session?: string) {
  check(password)
  await transaction.query(
    `update auth.users set encrypted_password = extensions.crypt($2, extensions.gen_salt('bf', 10)), updated_at = now()
     where id = $1`,
    [id, password],
  )
  await endSessions(transaction, id, 'others', session)
}

/** Answers the account's id. */
export async function accountWith(transaction: Transaction, email: string, password: string) {
  // The comparison is answered, not a condition: as one it would be left out where there is no account.
  const { rows } = await transaction.query<{ id: string; fits: boolean | null }>(
    `select id, extensions.crypt($2, coalesce(encrypted_password, $3)) = encrypted_password as fits
     from (select $1 as asked) as asked left join auth.users on lower(email) = lower(asked)`,
    [email, password, NOBODY],
  )
  return rows[0]?.fits ? rows[0].id : undefined
}
