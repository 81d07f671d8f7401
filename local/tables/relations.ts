import type { Catalogue, Reference } from './catalogue.ts'
import type { Joined } from './question.ts'
import { refusal } from './refusal.ts'
import { quote } from './source.ts'

/** The way from one table's rows to those of another. */
interface Relation {
  table: string
  /** Each row has one partner at most. */
  isOne: boolean
  /** What the rows behind these two names have in common. */
  join: (from: string, to: string) => string
}

const pair = (alias: string, column: string) => `${alias}.${quote(column)}`

/** From the row that holds the foreign key to the one that it names. */
const forwards = ({ to, columns }: Reference): Relation => ({
  table: to,
  isOne: true,
  join: (own, other) =>
    columns.map(([from, key]) => `${pair(other, key)} = ${pair(own, from)}`).join(' and '),
})

/** From a row to those whose foreign key names it. */
const backwards = ({ from, columns, isUnique }: Reference): Relation => ({
  table: from,
  isOne: isUnique,
  join: (own, other) =>
    columns.map(([held, key]) => `${pair(other, held)} = ${pair(own, key)}`).join(' and '),
})

const isCalled = ({ name, columns }: Reference, called: string) =>
  name === called || (columns.length === 1 && columns[0]![0] === called)

/** A table is joined by its own name, or by that of the foreign key or its column. A hint chooses between several. */
export function findRelation({ references }: Catalogue, table: string, { name, hint }: Joined): Relation {
  const fitting = references.filter((one) => !hint || isCalled(one, hint))
  const found = [
    ...fitting.filter((one) => one.from === table && (one.to === name || isCalled(one, name))).map(forwards),
    ...fitting.filter((one) => one.to === table && one.from === name).map(backwards),
  ]
  if (found.length === 1) return found[0]!
  const both = `'${table}' and '${name}'`
  throw found.length === 0
    ? refusal(400, 'PGRST200', `Could not find a relationship between ${both} in the schema cache`)
    : refusal(300, 'PGRST201', `Could not embed because more than one relationship was found for ${both}`)
}
