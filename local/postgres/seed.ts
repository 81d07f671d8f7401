import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Database } from './database.ts'
import { runAsOwner } from './migrations.ts'

/** Fills in the demonstration and answers the accounts that can sign in with this password. */
export async function seed(database: Database, root: string, password: string): Promise<string[]> {
  await database.postgres.query(`select set_config('demo.password', $1, false)`, [password])
  await runAsOwner(database, 'seed.sql', readFileSync(join(root, 'supabase/seed.sql'), 'utf8'))
  await database.postgres.exec('reset demo.password')
  const { rows } = await database.postgres.query<{ email: string }>(
    `select email from auth.users order by split_part(email, '@', 2), email`,
  )
  return rows.map(({ email }) => email)
}
