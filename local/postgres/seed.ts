import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Database } from './database.ts'
import { runAsOwner } from './migrations.ts'

/** `seed.sql`, then each area's records in the order of their names. */
function seedFilesOf(root: string): string[] {
  const areas = join(root, 'supabase/seed')
  const names = existsSync(areas) ? readdirSync(areas).filter((name) => name.endsWith('.sql')) : []
  return ['seed.sql', ...names.toSorted().map((name) => `seed/${name}`)]
}

/** Fills in the demonstration and answers who can sign in with this password. */
export async function seed(database: Database, root: string, password: string): Promise<string[]> {
  await database.postgres.query(`select set_config('demo.password', $1, false)`, [password])
  for (const name of seedFilesOf(root)) {
    await runAsOwner(database, name, readFileSync(join(root, 'supabase', name), 'utf8'))
  }
  await database.postgres.exec('reset demo.password')
  const { rows } = await database.postgres.query<{ account: string }>(
    `select rpad(email, 30) || (raw_user_meta_data ->> 'about') as account
    from auth.users order by split_part(email, '@', 2), created_at`,
  )
  return rows.map(({ account }) => account)
}
