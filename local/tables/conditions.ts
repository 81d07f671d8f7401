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
  sl: '<<',
  sr: '>>',
  nxr: '&<',
  nxl: '&>',
  adj: '-|-',
  isdistinct: 'is distinct from',
}

const STATES = new Set(['null', 'not_null', 'true', 'false', 'unknown'])

const refuse = (asked: string) => refusal(400, 'PGRST100', `failed to parse filter (${asked})`)

/** A text that the database reads as a list. */
const asList = (items: string[]) =>
  `{${items.map((item) => `"${item.replaceAll(/["\\]/g, '\\$&')}"`).join(',')}}`

/** `eq.5`, `not.in.(a,b)`, `ilike(any).{a*,b*}`: all but the value. */
interface Test {
  not?: string
  name: string
  quantity?: string
}

const TEST = String.raw`(?<not>not\.)?(?<name>\w+)(?:\((?<quantity>any|all)\))?\.`
const LINK = String.raw`(?<not>not\.)?(?<link>or|and)`

function compare(
  source: Source,
  subject: string,
  { not, name, quantity }: Test,
  value: string,
  values: Values,
): string {
  const { sql, type } = expression(source, subject, values)
  const is = (sentence: string) => `${not ? 'not ' : ''}(${sentence})`
  if (name === 'is' && STATES.has(value)) return is(`${sql} is ${value.replace('_', ' ')}`)
  if (name === 'in') {
    const items = splitList(value.replace(/^\((.*)\)$/s, '$1')).map(unquote)
    return is(`${sql} = any (${values.add(asList(items))}::${type}[])`)
  }
  if (!Object.hasOwn(OPERATORS, name)) throw refuse(`${name}.${value}`)
  const isPattern = name.endsWith('like')
  const wanted = values.add(isPattern ? value.replaceAll('*', '%') : value)
  const asked = `${wanted}::${isPattern ? 'text' : type}`
  return is(`${sql} ${OPERATORS[name]} ${quantity ? `${quantity} (${asked}[])` : asked}`)
}

/** One condition, or `or` and `and` with a list of conditions. */
export function condition(source: Source, subject: string, asked: string, values: Values): string {
  if (new RegExp(`^${LINK}$`).test(subject)) return new List(source, subject + asked, values).read()
  const [start, ...parts] = new RegExp(`^${TEST}`).exec(asked) ?? []
  if (start === undefined) throw refuse(asked)
  const [not, name = '', quantity] = parts
  return compare(source, subject, { not, name, quantity }, asked.slice(start.length), values)
}

/** No screen asks this deeply, and our own reader breaks off at some thousands. */
const DEEPEST = 50

/**
 * Reads `or(a.eq.1,and(b.gt.2,c.in.(3,4)))`. A value ends at the first comma or closing bracket, unless it stands in
 * quotes: whatever somebody typed belongs into `quoted`.
 */
class List {
  private place = 0

  constructor(
    private readonly source: Source,
    private readonly text: string,
    private readonly values: Values,
  ) {}

  read(): string {
    const sql = this.list(0)
    if (sql === undefined || this.place < this.text.length) throw refuse(this.text)
    return sql
  }

  /** What stands here, if it has this form. */
  private take(form: string) {
    const pattern = new RegExp(form, 'ys')
    pattern.lastIndex = this.place
    const found = pattern.exec(this.text)
    if (found) this.place = pattern.lastIndex
    return found ?? undefined
  }

  private list(depth: number): string | undefined {
    const start = this.take(String.raw`${LINK}\(`)
    if (!start) return undefined
    if (depth > DEEPEST) throw refuse('nested too deeply')
    const { not, link } = start.groups!
    const parts: string[] = []
    do parts.push(this.list(depth + 1) ?? this.comparison())
    while (this.take(','))
    if (!this.take(String.raw`\)`)) throw refuse(this.text)
    return `${not ? 'not ' : ''}(${parts.join(` ${link} `)})`
  }

  private comparison(): string {
    const subject = this.take(String.raw`((?:"[^"]*"|[^".,()])+)\.`)?.[1]
    const test = this.take(TEST)?.groups as Test | undefined
    if (subject === undefined || !test) throw refuse(this.text)
    return compare(this.source, subject, test, this.value(test), this.values)
  }

  private value({ name }: Test): string {
    if (name === 'in') return this.take(String.raw`\((?:"(?:[^"\\]|\\.)*"|[^")])*\)`)?.[0] ?? ''
    const quoted = this.take(String.raw`"(?:[^"\\]|\\.)*"(?=[,)])`)
    return quoted ? unquote(quoted[0]) : this.take(String.raw`\{[^{}]*\}(?=[,)])|[^,)]*`)![0]
  }
}
