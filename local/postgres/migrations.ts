import { createHash } from 'node:crypto'
import { readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Database } from './database.ts'

/** Every SQL file that makes a database, in the order in which it runs. */
export interface Migrations {
  hosted: string
  files: { name: string; sql: string }[]
  /** Changes whenever any of them changes. */
  fingerprint: string
}

export function readMigrations(root: string): Migrations {
  const folder = join(root, 'supabase/migrations')
  const hosted = readFileSync(join(root, 'local/postgres/hosted.sql'), 'utf8')
  const names = readdirSync(folder).filter((name) => name.endsWith('.sql'))
  const files = names.toSorted().map((name) => ({ name, sql: readFileSync(join(folder, name), 'utf8') }))
  const fingerprint = createHash('sha256')
    .update(JSON.stringify([hosted, files]))
    .digest('hex')
  return { hosted, files, fingerprint }
}

/** Runs one SQL file as the role that runs it on a hosted project, which is no superuser. */
export async function runAsOwner(database: Database, name: string, sql: string): Promise<void> {
  try {
    await database.asHost(async (transaction) => {
      await transaction.exec(`set local role project_owner; set local search_path = public, extensions;`)
      await transaction.exec(sql)
    }, Infinity)
  } catch (error) {
    throw new Error(`${name}: ${error instanceof Error ? error.message : String(error)}`, { cause: error })
  }
}

/** Lays what a hosted project already has. */
export const prepare = ({ postgres }: Database, { hosted }: Migrations) => postgres.exec(hosted, Infinity)

export async function migrate(database: Database, { files }: Migrations): Promise<void> {
  for (const { name, sql } of files) await runAsOwner(database, name, sql)
}
