import type { Catalogue } from './catalogue.ts'
import { condition } from './conditions.ts'
import { type Joined, joinedAs, type Question } from './question.ts'
import { refusal } from './refusal.ts'
import { findRelation } from './relations.ts'
import { type Source, Values, expression, quote } from './source.ts'
import { splitList, unquote } from './text.ts'

/** A hosted project answers no more rows than these, without an error. */
export const MOST_ROWS = 1000

const CASTS = new Set([
  'text',
  'int',
  'integer',
  'bigint',
  'numeric',
  'float',
  'boolean',
  'date',
  'json',
  'jsonb',
])

/** Turns questions into SQL that answers them. */
export class Reader {
  readonly values = new Values()
  private aliases = 0

  constructor(private readonly catalogue: Catalogue) {}

  table(name: string): Source {
    const table = this.catalogue.tables.get(name)
    if (!table) {
      throw refusal(404, 'PGRST205', `Could not find the table 'public.${name}' in the schema cache`)
    }
    return this.rows(name, table.columns, `public.${quote(name)}`)
  }

  /** `from` is where the rows lie, as SQL. */
  rows(name: string, columns: Source['columns'], from: string): Source {
    this.aliases += 1
    return { name, columns, from, alias: `rows${this.aliases}` }
  }

  select(question: Question, source: Source, most = MOST_ROWS, among = 'true'): string {
    const { limit = most, offset = 0 } = question
    if (!(Number.isSafeInteger(offset) && offset >= 0 && limit >= 0)) {
      throw refusal(400, 'PGRST100', 'limit and offset must be whole numbers')
    }
    const fields = question.fields.map((field) => this.field(source, field))
    const joined = question.joined.map((one) => this.joined(source, one))
    const order = splitList(question.order).map((term) => this.order(question, source, term))
    return [
      `select ${[...fields, ...joined].join(', ')} from ${source.from} as ${source.alias}`,
      `where ${among} and ${this.where(question, source)}`,
      order.length > 0 ? `order by ${order.join(', ')}` : '',
      `limit ${Math.floor(Math.min(limit, most))} offset ${offset}`,
    ].join(' ')
  }

  where({ filters, joined }: Question, source: Source): string {
    const conditions = filters.map(([subject, asked]) => condition(source, subject, asked, this.values))
    const partners = joined
      .filter(({ isRequired }) => isRequired)
      .map((one) => {
        const { partner, among } = this.partner(source, one)
        const fitting = `${among} and ${this.where(one, partner)}`
        return `exists (select from ${partner.from} as ${partner.alias} where ${fitting})`
      })
    return [...conditions, ...partners].join(' and ') || 'true'
  }

  /** `name`, `label:name`, `data->>key`, `created_at::date`. */
  private field(source: Source, asked: string): string {
    if (asked === '*') return `${source.alias}.*`
    const [, label, column = '', cast] = /^(?:([^:]+):(?!:))?(.+?)(?:::(\w+))?$/s.exec(asked) ?? []
    if (cast && !CASTS.has(cast)) throw refusal(400, '42704', `type "${cast}" does not exist`)
    const { sql } = expression(source, column, this.values)
    const name = unquote(label ?? column.split(/->>?/).at(-1)!)
    return `${cast ? `(${sql})::${cast}` : sql} as ${quote(name)}`
  }

  private partner(source: Source, one: Joined) {
    const relation = findRelation(this.catalogue, source.name, one)
    const partner = this.table(relation.table)
    return { partner, isOne: relation.isOne, among: relation.join(source.alias, partner.alias) }
  }

  private joined(source: Source, one: Joined): string {
    const { partner, isOne, among } = this.partner(source, one)
    const answer = isOne ? 'to_json(one)' : `coalesce(json_agg(one), '[]')`
    const rows = this.select(one, partner, MOST_ROWS, among)
    return `(select ${answer} from (${rows}) as one) as ${quote(one.as)}`
  }

  /** `name.desc.nullslast`, or `roles(name)` for a column of the one partner. */
  private order(question: Question, source: Source, term: string): string {
    const [, what = '', direction = 'asc', nulls] =
      /^(.+?)(?:\.(asc|desc))?(?:\.nulls(first|last))?$/s.exec(term) ?? []
    const [, name, column = ''] = /^([^(]+)\((.+)\)$/s.exec(what) ?? []
    const sql = name
      ? this.ofPartner(joinedAs(question, name), source, column)
      : expression(source, what, this.values).sql
    return `${sql} ${direction}${nulls ? ` nulls ${nulls}` : ''}`
  }

  private ofPartner(one: Joined, source: Source, column: string): string {
    const { partner, isOne, among } = this.partner(source, one)
    if (!isOne) throw refusal(400, 'PGRST118', `A related order on '${one.as}' is not possible`)
    const { sql } = expression(partner, column, this.values)
    return `(select ${sql} from ${partner.from} as ${partner.alias} where ${among})`
  }
}
