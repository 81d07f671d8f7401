import { readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Database, Transaction } from './database.ts'

/** An SQL file that each database runs once, such as `20300131140000_permits_close_daily.sql`. */
export interface Migration {
  name: string
  sql: string
  /** Lays what a hosted project already has. */
  isHosts: boolean
}

/** `schemas` says what the database is, `migrations` how installations get there. */
export type Source = 'schemas' | 'migrations'

/** Every SQL file that makes a database, in the order in which they run. */
export const readMigrations = (root: string, source: Source): Migration[] =>
  [HOSTS, `supabase/${source}`].flatMap((folder) => {
    const names = readdirSync(join(root, folder)).filter((name) => name.endsWith('.sql'))
    const read = (name: string) => readFileSync(join(root, folder, name), 'utf8')
    return names.toSorted().map((name) => ({ name, sql: read(name), isHosts: folder === HOSTS }))
  })

const HOSTS = 'local/postgres'

/** Runs SQL whole or not at all. */
async function run(database: Database, name: string, work: (transaction: Transaction) => Promise<unknown>) {
  try {
    await database.asHost(work, Infinity)
  } catch (error) {
    // These hold the whole file, which would bury the reason.
    Object.assign(error as Error, { query: undefined, params: undefined })
    throw new Error(`${name}: ${error instanceof Error ? error.message : String(error)}`, { cause: error })
  }
}

/** Who runs the project's files where it is hosted, and is no superuser. */
const AS_OWNER = 'set local role project_owner; set local search_path = public, extensions;'

export const runAsOwner = (database: Database, name: string, sql: string) =>
  run(database, name, (transaction) => transaction.exec(AS_OWNER + sql))

/** Runs these files and notes them where the hosted service's command line does. */
export async function migrate(database: Database, migrations: Migration[]): Promise<void> {
  for (const { name, sql, isHosts } of migrations) {
    await run(database, name, async (transaction) => {
      await transaction.exec(isHosts ? sql : AS_OWNER + sql)
      await transaction.query(
        `insert into supabase_migrations.schema_migrations (version, name, statements)
        values (split_part($1, '_', 1), regexp_replace($1, '^\\d+_|\\.sql$', '', 'g'), array[$2])`,
        [name, sql],
      )
    })
  }
}

/** What this database has run. */
export async function listRun({ postgres }: Database): Promise<Omit<Migration, 'isHosts'>[]> {
  const { rows } = await postgres.query<Migration>(
    `select version || '_' || name || '.sql' as name, statements[1] as sql from supabase_migrations.schema_migrations`,
  )
  return rows
}
