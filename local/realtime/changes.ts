import type { Caller, Database } from '../postgres/database.ts'
import { type Condition, conditionSql } from './filter.ts'
import { type Column, type PublishedTable, quoteName } from './tables.ts'

export interface Change {
  schema: string
  table: string
  type: 'INSERT' | 'UPDATE' | 'DELETE'
  row: Record<string, unknown>
  committed_at: Date
}

/** Takes all changes that nobody was told of yet. */
export async function takeChanges(database: Database): Promise<Change[]> {
  const taken = await database.postgres.query<Change>(`
    with taken as (delete from realtime.changes returning *)
    select "schema", "table", type, "row", committed_at from taken order by id`)
  return taken.rows
}

/** What tells a row from the others of its table. */
export const keyOf = ({ row }: Change, { columns }: PublishedTable) =>
  Object.fromEntries(columns.filter(({ isKey }) => isKey).map(({ name }) => [name, row[name]]))

/** Whether this caller may read this row, if it is as the conditions say. */
export interface Question extends Caller {
  restore?: string
  query: string
  row: Change['row']
  values: unknown[]
}

export function questionFor(
  { role, claims }: Caller,
  change: Change,
  table: PublishedTable,
  conditions: Condition[],
): Question {
  const { name, columns } = table
  const shown = columns.filter((column) => column.readableBy.includes(role))
  const keys = columns.filter((column) => column.isKey).map((column) => quoteName(column.name))
  const stored = columns.filter((column) => !column.isComputed).map((column) => quoteName(column.name))
  const values: unknown[] = []
  const tests = [
    ...keys.map((key) => `seen.${key} = changed.${key}`),
    ...conditions.map((condition) => conditionSql(condition, values)),
  ]
  const changed = `jsonb_populate_record(null::${name}, $1)`
  return {
    role,
    claims,
    values,
    query: `select to_jsonb(found) from (
      select ${shown.map(asSent).join(', ')} from ${name} as seen, ${changed} as changed where ${tests.join(' and ')}
    ) as found`,
    ...(change.type === 'DELETE'
      ? {
          row: change.row,
          restore: `insert into ${name} (${stored}) overriding system value select ${stored} from ${changed}`,
        }
      : { row: keyOf(change, table) }),
  }
}

/** The answers in the order of the questions: what may be seen of the row, or null. */
export async function readAgain(database: Database, questions: Question[]) {
  const answers = await database.postgres.query<{ answer: Change['row'] | null }>(
    'select realtime.read_again($1) as answer',
    [JSON.stringify(questions)],
  )
  return answers.rows.map((row) => row.answer)
}

/** Json travels as text, which the client library reads back exactly. */
const asSent = ({ name, type }: Column) =>
  `seen.${quoteName(name)}${type === 'json' || type === 'jsonb' ? `::text as ${quoteName(name)}` : ''}`
