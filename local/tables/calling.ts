import { parseJson } from '../http.ts'
import { answerRows } from './answer.ts'
import type { Asked } from './asked.ts'
import type { Catalogue, DatabaseFunction } from './catalogue.ts'
import { readQuestion } from './question.ts'
import { MOST_ROWS, Reader } from './reading.ts'
import { refusal } from './refusal.ts'
import { type Values, quote } from './source.ts'

/** The function that takes exactly these arguments; those with a default may be missing. */
function findFunction({ functions }: Catalogue, name: string, given: string[]): DatabaseFunction {
  const fits = ({ given: taken, needed }: DatabaseFunction) =>
    given.every((argument) => taken.some(([known]) => known === argument)) &&
    taken.slice(0, needed).every(([known]) => given.includes(known))
  const found = functions.filter((one) => one.name === name && fits(one))
  if (found.length === 1) return found[0]!
  const asked = `function public.${name}(${given.join(', ')})`
  throw found.length === 0
    ? refusal(404, 'PGRST202', `Could not find the ${asked} in the schema cache`)
    : refusal(300, 'PGRST203', `Could not choose the best candidate for the ${asked}`)
}

/** The call as SQL, with what must stand before it in the `from`. */
function callOf({ name, given: taken }: DatabaseFunction, given: string[], json: string, values: Values) {
  const used = taken
    .filter(([argument]) => given.includes(argument))
    .map(([argument, type]) => [quote(argument), type])
  const call = `public.${quote(name)}(${used.map(([argument]) => `${argument} => given.${argument}`).join(', ')})`
  if (used.length === 0) return { call, from: '' }
  const columns = used.map((column) => column.join(' ')).join(', ')
  return { call, from: `json_to_record(${values.add(json)}::json) as given (${columns})` }
}

/** A request that only reads carries the arguments in its address, among the filters. */
function takeArguments({ catalogue, name, query }: Asked): string {
  const taken = catalogue.functions.filter((one) => one.name === name).flatMap((one) => one.given)
  const names = new Set(taken.map(([argument]) => argument))
  const given = [...query].filter(([key]) => names.has(key))
  for (const [key] of given) query.delete(key)
  return JSON.stringify(Object.fromEntries(given))
}

export function callFunction(asked: Asked): Promise<Response> {
  const { asking, catalogue, method, name, query } = asked
  const json = method === 'POST' ? asked.body || '{}' : takeArguments(asked)
  const given = Object.keys(Object(parseJson(json)))
  const reader = new Reader(catalogue)
  const called = findFunction(catalogue, name, given)
  const { call, from } = callOf(called, given, json, reader.values)
  const ask = asking(called.isReading || method !== 'POST')

  if (called.columns) {
    const source = reader.rows(called.table ?? name, called.columns, 'answered')
    // Called once, however often its rows are read.
    const before = `with answered as materialized (select answered.* from ${from && `${from}, `}${call} as answered)`
    const isSingle = asked.isSingle || !called.isSet
    return answerRows({ ...asked, ask, isSingle }, reader, {
      question: readQuestion(query),
      source,
      before,
    })
  }
  const value = called.isSet ? `coalesce(json_agg(value), '[]')` : 'to_json(value)'
  const answer = `(select ${call} as value ${from && `from ${from}`} limit ${MOST_ROWS}) as answered`
  return ask(
    `select ${called.isVoid ? 'value' : value} from ${answer}`,
    reader.values.list,
    ({ row: [body] }) =>
      called.isVoid
        ? new Response(null, { status: 204 })
        : new Response(body ?? 'null', { headers: { 'content-type': 'application/json' } }),
  )
}
