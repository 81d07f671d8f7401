import { parseJson } from '../http.ts'
import type { Question } from './question.ts'
import type { Reader } from './reading.ts'
import { refusal } from './refusal.ts'
import { type Source, quote } from './source.ts'
import { splitList, unquote } from './text.ts'

/** What a request wants to change in one table. */
export interface Change {
  source: Source
  question: Question
  /** The primary key. */
  key: string[]
  query: URLSearchParams
  /** The request's JSON. */
  body: string
  /** What to do about rows that exist already. */
  resolution?: 'merge' | 'ignore'
}

const listed = (columns: string[]) => columns.map(quote).join(', ')
const named = (query: URLSearchParams, name: string) => splitList(query.get(name) ?? '').map(unquote)

/** What the rows of the body hold; the client library names the columns when there are several rows. */
function columnsOf({ source, query }: Change, rows: unknown): string[] {
  const columns = query.has('columns') ? named(query, 'columns') : Object.keys(Object([rows].flat()[0]))
  const unknown = columns.find((column) => !source.columns.has(column))
  if (unknown === undefined) return columns
  throw refusal(
    400,
    'PGRST204',
    `Could not find the '${unknown}' column of '${source.name}' in the schema cache`,
  )
}

function onConflict({ query, key, resolution }: Change, columns: string[]): string {
  const target = query.has('on_conflict') ? named(query, 'on_conflict') : key
  if (!resolution || target.length === 0) return ''
  const changes = columns.map((column) => `${quote(column)} = excluded.${quote(column)}`).join(', ')
  return `on conflict (${listed(target)}) do ${resolution === 'merge' && changes ? `update set ${changes}` : 'nothing'}`
}

function insert(change: Change, { values }: Reader): string {
  const { source, body } = change
  const rows = parseJson(body)
  const columns = columnsOf(change, rows)
  const json = `${values.add(body)}::json`
  const given = `json_populate_recordset(null::${source.from}, ${Array.isArray(rows) ? json : `json_build_array(${json})`})`
  return `insert into ${source.from} as ${source.alias} ${columns.length > 0 ? `(${listed(columns)})` : ''}
    select ${listed(columns)} from ${given} ${onConflict(change, columns)}`
}

/** Whoever forgets to say which rows shall not lose them all. */
function where({ question, source }: Change, reader: Reader, name: string): string {
  const asked = reader.where(question, source)
  if (asked === 'true') throw refusal(400, '21000', `${name} requires a WHERE clause`)
  if (question.limit !== undefined) throw refusal(400, 'PGRST100', `${name} takes no limit`)
  return `where ${asked}`
}

function update(change: Change, reader: Reader): string {
  const { source, body } = change
  const columns = columnsOf(change, parseJson(body))
  if (columns.length === 0) throw refusal(400, 'PGRST102', 'The request changes no column')
  const given = `json_populate_record(null::${source.from}, ${reader.values.add(body)}::json)`
  return `update ${source.from} as ${source.alias} set (${listed(columns)}) = (select ${listed(columns)} from ${given})
    ${where(change, reader, 'UPDATE')}`
}

const remove = (change: Change, reader: Reader) =>
  `delete from ${change.source.from} as ${change.source.alias} ${where(change, reader, 'DELETE')}`

/** By the method that asks for it: what changes the table, as SQL. */
export const CHANGES: Record<string, (change: Change, reader: Reader) => string> = {
  POST: insert,
  PATCH: update,
  DELETE: remove,
}
