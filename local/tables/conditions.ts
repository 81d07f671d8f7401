import { refusal } from './refusal.ts'
import { type Source, type Values, expression } from './source.ts'
import { splitList, unquote } from './text.ts'

const OPERATORS: Record<string, string> = {
  eq: '=',
  neq: '<>',
  gt: '>',
  gte: '>=',
  lt: '<',
  lte: '<=',
  like: 'like',
  ilike: 'ilike',
  match: '~',
  imatch: '~*',
  cs: '@>',
  cd: '<@',
  ov: '&&',
  isdistinct: 'is distinct from',
}

const STATES = new Set(['null', 'not_null', 'true', 'false', 'unknown'])

const refuse = (asked: string) => refusal(400, 'PGRST100', `failed to parse filter (${asked})`)

/** A text that the database reads as a list. */
const asList = (items: string[]) =>
  `{${items.map((item) => `"${item.replaceAll(/["\\]/g, '\\$&')}"`).join(',')}}`

/** `eq.5`, `not.in.(a,b)`, `ilike(any).{a*,b*}`. */
interface Test {
  not?: string
  name: string
  quantity?: string
  value: string
}

function readTest(text: string): Test {
  const found = /^(?<not>not\.)?(?<name>\w+)(?:\((?<quantity>any|all)\))?\.(?<value>.*)$/s.exec(text)
  if (!found) throw refuse(text)
  return found.groups as unknown as Test
}

function compare(source: Source, subject: string, { name, quantity, value }: Test, values: Values): string {
  const { sql, type } = expression(source, subject, values)
  if (name === 'is' && STATES.has(value)) return `${sql} is ${value.replace('_', ' ')}`
  if (name === 'in') {
    const items = splitList(value.replace(/^\((.*)\)$/s, '$1')).map(unquote)
    return `${sql} = any (${values.add(asList(items))}::${type}[])`
  }
  if (!Object.hasOwn(OPERATORS, name)) throw refuse(`${name}.${value}`)
  const operator = OPERATORS[name]
  const isPattern = name.endsWith('like')
  const wanted = values.add(isPattern ? value.replaceAll('*', '%') : value)
  const asked = `${wanted}::${isPattern ? 'text' : type}`
  return `${sql} ${operator} ${quantity ? `${quantity} (${asked}[])` : asked}`
}

const LIST = /^(not\.)?(or|and)$/

const maybeNot = (not: string | undefined, sql: string) => `${not ? 'not ' : ''}(${sql})`

/** One condition, or `or` and `and` with a list of conditions. */
export function condition(source: Source, subject: string, asked: string, values: Values): string {
  const [, not, link] = LIST.exec(subject) ?? []
  if (link) return maybeNot(not, conditions(source, link, asked, values))
  const test = readTest(asked)
  return maybeNot(test.not, compare(source, subject, test, values))
}

function conditions(source: Source, link: string, asked: string, values: Values): string {
  const parts = splitList(asked.replace(/^\((.*)\)$/s, '$1')).map((part) => {
    // What is compared ends at the first dot outside of quotes; nested lists have none before their bracket.
    const [, list, inner] = /^((?:not\.)?(?:or|and))(\(.*\))$/s.exec(part) ?? []
    if (list) return condition(source, list, inner!, values)
    const [, subject = '', test = ''] = /^("[^"]*"|[^.]*)\.(.*)$/s.exec(part) ?? []
    return condition(source, subject, test.replace(/(?<=^[\w.()]+\.)".*"$/s, unquote), values)
  })
  if (parts.length === 0) throw refuse(asked)
  return parts.join(` ${link} `)
}
