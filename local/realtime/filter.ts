import { type Column, quoteName } from './tables.ts'

const COMPARISONS: Record<string, string> = {
  eq: '=',
  neq: '<>',
  lt: '<',
  lte: '<=',
  gt: '>',
  gte: '>=',
  like: 'like',
  ilike: 'ilike',
  match: '~',
  imatch: '~*',
  isdistinct: 'is distinct from',
}

const STATES = ['null', 'true', 'false', 'unknown']

/** One condition on a row, such as `status=eq.OPEN`, `id=in.(1,2)` or `closed_at=not.is.null`. */
export interface Condition {
  column: Column
  negated: boolean
  operator: string
  value: string
  /** The id that the column must hold, where that is all that is asked. */
  id?: string
}

/** Reads what a subscriber asks for; refuses what the table cannot answer. */
export function readFilter(filter: string | undefined, columns: Column[]): Condition[] {
  if (!filter) return []
  // A comma can be part of a value, so only one that another condition follows parts two of them.
  return filter.split(/,(?=\w+=(?:not\.)?[a-z]+\.)/).map((text) => {
    const [, name, not, operator = '', value = ''] = /^(\w+)=(not\.)?([a-z]+)\.(.*)$/s.exec(text) ?? []
    const column = columns.find((known) => known.name === name)
    const known =
      operator === 'in' || (operator === 'is' ? STATES.includes(value) : Object.hasOwn(COMPARISONS, operator))
    if (!column || !known) throw new Error(`Not a filter for this table: ${text}`)
    const isId = column.type === 'uuid' && operator === 'eq' && !not && /^[\da-f-]{36}$/.test(value)
    return { column, negated: not !== undefined, operator, value, ...(isId && { id: value }) }
  })
}

/** The condition as SQL. Values only ever travel in a list of their own, as `$2`. */
export function conditionSql({ column, negated, operator, value }: Condition, values: unknown[]): string {
  const name = `seen.${quoteName(column.name)}`
  const test = () => {
    if (operator === 'is') return `${name} is ${value}`
    if (operator === 'in') {
      const place = values.push(listed(value)) - 1
      return `${name} = any (array(select jsonb_array_elements_text($2 -> ${place}))::${column.sqlType}[])`
    }
    const place = values.push(operator === 'isdistinct' && value === 'null' ? null : unquoted(value)) - 1
    return `${name} ${COMPARISONS[operator]} ($2 ->> ${place})::${column.sqlType}`
  }
  return negated ? `not (${test()})` : test()
}

/** Ids decide nearly every subscription: comparing them here spares asking the database for everyone else. */
export const isAboutAnother = ({ column, id }: Condition, row: Record<string, unknown>) =>
  id !== undefined && row[column.name] !== id

const unquoted = (value: string) =>
  /^".*"$/s.test(value) ? value.slice(1, -1).replaceAll(/\\(.)/gs, '$1') : value

const listed = (value: string) => (value.slice(1, -1).match(/"(?:[^"\\]|\\.)*"|[^,]+/g) ?? []).map(unquoted)
