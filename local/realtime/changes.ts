import type { Caller, Database } from '../postgres/database.ts'
import { quote } from '../tables/source.ts'
import { filterSql } from './filter.ts'
import type { Column, PublishedTable } from './tables.ts'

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

/** What may this caller see of this row, if it is as the filter says? */
export interface Question extends Caller {
  query: string
  row: Change['row']
  values: string[]
}

export function questionFor(
  { role, claims }: Caller,
  change: Change,
  table: PublishedTable,
  filter: string | undefined,
): Question {
  const { name, columns } = table
  const shown = columns.filter((column) => column.readableBy.includes(role))
  const keys = columns.filter((column) => column.isKey).map((column) => quote(column.name))
  const { sql, values } = filter ? filterSql(table, filter) : { sql: 'true', values: [] }
  const isSame = keys.map((key) => `seen.${key} = changed.${key}`).join(' and ')
  const changed = `jsonb_populate_record(null::${name}, $1)`
  return {
    role,
    claims,
    values,
    query: `select to_jsonb(found) from (
      select ${shown.map(asSent).join(', ')} from ${name} as seen, ${changed} as changed where ${isSame} and ${sql}
    ) as found`,
    row: keyOf(change, table),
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
  `seen.${quote(name)}${type === 'json' || type === 'jsonb' ? `::text as ${quote(name)}` : ''}`
