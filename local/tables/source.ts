import type { Columns } from './catalogue.ts'
import { refusal } from './refusal.ts'
import { unquote } from './text.ts'

export const quote = (name: string) => `"${name.replaceAll('"', '""')}"`

/** Collects the values of a statement; the statement itself only ever names them. */
export class Values {
  readonly list: string[] = []

  add(value: string): string {
    this.list.push(value)
    return `$${this.list.length}`
  }
}

/** Rows that a statement reads, under the name that it gives them. */
export interface Source {
  /** As people know it. */
  name: string
  /** Where they lie, as SQL. */
  from: string
  alias: string
  columns: Columns
}

/** A column, or a part of its JSON, as SQL. */
export function expression(source: Source, asked: string, values: Values): { sql: string; type: string } {
  const [name = '', ...steps] = asked.split(/(->>?)/)
  const column = unquote(name.trim())
  const type = source.columns.get(column)
  if (!type) throw refusal(400, '42703', `column ${source.name}.${column} does not exist`)
  const sql = [`${source.alias}.${quote(column)}`]
  for (let index = 0; index < steps.length; index += 2) {
    const key = steps[index + 1]!
    sql.push(steps[index]!, /^-?\d+$/.test(key) ? `${values.add(key)}::int` : values.add(key))
  }
  return { sql: sql.join(' '), type: steps.at(-2) === '->>' ? 'text' : type }
}
