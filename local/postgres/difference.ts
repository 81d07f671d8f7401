import { extract } from '@supabase/pg-delta/extract'
import { type Action, plan } from '@supabase/pg-delta/plan'
import { formatSqlStatements } from '@supabase/pg-delta/sql-format'
import { type Database, openDatabase } from './database.ts'
import { migrate, readMigrations, runAsOwner } from './migrations.ts'
import { findRowDifference } from './rowDifference.ts'

/** Has another name on a hosted project, so no migration speaks of it. */
const OWNER = 'project_owner'

/** The SQL that the migrations still lack before they make the database that `schemas/` describes. */
export async function findMissing(root: string): Promise<string> {
  const from = await openDatabase()
  const to = await openDatabase()
  await migrate(from, readMigrations(root, 'migrations'))
  await migrate(to, readMigrations(root, 'schemas'))
  const missing = await findDifference(from, to)
  await Promise.all([from.close(), to.close()])
  return missing
}

/** The SQL that makes one database like the other. Changes the first. */
export async function findDifference(from: Database, to: Database): Promise<string> {
  const rights = { match: { idField: { field: 'grantee', glob: OWNER } }, action: 'exclude' as const }
  const { actions } = plan(await read(from), await read(to), {
    scope: 'database',
    defaultOwner: OWNER,
    policy: { id: 'project', assumedRoles: ROLES, filter: [rights] },
  })
  const indexes = await findChanged<Described & { definition: string }>(INDEXES, to, from)
  const structure = actions.map(({ sql }) => sql.replace(REQUIRED, '$1'))
  await runAsOwner(from, 'The difference', UNCHECKED + structure.join(';'))
  const statements = [
    ...actions.map(write),
    ...indexes.map(({ name, definition }) => `drop index ${name};\n\n${definition};`),
    ...(await findMisplacedColumns(from, to)),
    ...(await findRowDifference(from, to)),
  ]
  return statements.length > 0 ? `${[UNCHECKED, ...statements].join('\n\n')}\n` : ''
}

/** Functions may speak of tables that follow. */
const UNCHECKED = 'set check_function_bodies = off;'

/** A column that says nothing in the records that are there. */
const REQUIRED = /(ADD COLUMN .*) NOT NULL(?!.* DEFAULT )/

/** Cuts off what has no place in the new type. */
const RETYPED = /ALTER COLUMN \S+ TYPE /

/** Phones keep the pages of the version before, which call such functions. */
const DROPPED = /^DROP FUNCTION "public"/

const ROLES = [
  'anon',
  'authenticated',
  'service_role',
  OWNER,
  'supabase_auth_admin',
  'supabase_storage_admin',
]

/**
 * Indexes hold what functions answered when a row was written. `reindex` is not enough: a session that has used an index
 * goes on with the old functions.
 */
const INDEXES = `
  with recursive asked as (
    select objid as index, refobjid as function from pg_depend join pg_index on indexrelid = objid
    where classid = 'pg_class'::regclass and refclassid = 'pg_proc'::regclass
    union
    select index, pg_proc.oid from asked join pg_proc asker on asker.oid = function
    join pg_proc on strpos(asker.prosrc, 'private.' || pg_proc.proname || '(') > 0
  )
  select index::regclass::text as name, string_agg(prosrc, '' order by proname) as text, pg_get_indexdef(index) as definition
  from asked join pg_proc on pg_proc.oid = function group by index order by name`

/** The columns of types, and of tables that a function fills without naming them. */
const COLUMNS = String.raw`
  select attrelid::regclass::text as name, string_agg(attname, ', ' order by attnum) as text
  from pg_attribute join pg_class on pg_class.oid = attrelid
  where attnum > 0 and not attisdropped and relnamespace = any ('{public, private}'::regnamespace[])
    and (relkind = 'c' or attrelid::regclass::text in (
      select (regexp_matches(prosrc, 'insert into (\S+)(?: as \w+)?\s+(?:values|select\s+[^(\s])', 'g'))[1] from pg_proc
    ))
  group by attrelid order by name`

/** Installations get a new column last: what fills a row by its columns' order would fail there. */
async function findMisplacedColumns(from: Database, to: Database): Promise<string[]> {
  const misplaced = await findChanged(COLUMNS, from, to)
  return misplaced.map(
    ({ name, text }) =>
      `DECIDE: NEW COLUMNS COME LAST, IN supabase/schemas/ TOO. INSTALLATIONS HAVE ${name} (${text});`,
  )
}

interface Described {
  name: string
  text: string
}

/** What one database says of things of which the other says something else. */
async function findChanged<T extends Described>(sql: string, one: Database, other: Database): Promise<T[]> {
  const { rows } = await other.postgres.query<T>(sql)
  const texts = new Map(rows.map(({ name, text }) => [name, text]))
  const said = await one.postgres.query<T>(sql)
  return said.rows.filter(({ name, text }) => texts.has(name) && texts.get(name) !== text)
}

/** What the database consists of. */
async function read({ postgres }: Database) {
  const client = { query: postgres.query, release: () => {} }
  return (await extract({ connect: async () => client } as never)).factBase
}

/** A statement. Where only people know better, words stand before it that no database runs. */
function write({ sql, dataLoss }: Action): string {
  const [statement] = formatSqlStatements([sql], { keywordCase: 'lower' })
  if (REQUIRED.test(sql) || sql.includes(' SET NOT NULL'))
    return `DECIDE WHAT OLD RECORDS SAY HERE;\n${statement};`
  if (DROPPED.test(sql)) return `DECIDE WHETHER PHONES WITH OLDER PAGES CAN STILL CALL THIS;\n${statement};`
  if (dataLoss === 'none' && !RETYPED.test(sql)) return `${statement};`
  return `DECIDE WHETHER THIS REMOVES WHAT PEOPLE HAVE WRITTEN, OR HAS ANOTHER NAME NOW;\n${statement};`
}
