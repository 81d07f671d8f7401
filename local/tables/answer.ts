import type { Transaction } from '../postgres/database.ts'
import type { Question } from './question.ts'
import type { Reader } from './reading.ts'
import { refusal } from './refusal.ts'
import type { Source } from './source.ts'

/** How the caller wants the rows. */
export interface Wishes {
  /** One bare object, as `single()` asks. */
  isSingle: boolean
  isCounted: boolean
  /** Only the headers. */
  isHead: boolean
}

export interface Rows {
  question: Question
  source: Source
  /** Makes the rows, when they do not lie in a table. */
  before?: string
  most?: number
}

interface Found {
  body: string
  count: number
  total: number | null
}

/** Answers the rows as JSON. A refusal takes back what `before` changed. */
export async function answerRows(
  transaction: Transaction,
  reader: Reader,
  { question, source, before = '', most }: Rows,
  { isSingle, isCounted, isHead }: Wishes,
): Promise<Response> {
  const rows = reader.select(question, source, most)
  const all = isCounted
    ? `(select count(*)::int from ${source.from} as ${source.alias} where ${reader.where(question, source)})`
    : 'null'
  const { rows: answers } = await transaction.query<Found>(
    `${before} select ${isHead ? `''` : `coalesce(json_agg(one), '[]')::text`} as body, count(*)::int as count,
     ${all} as total from (${rows}) as one`,
    reader.values.list,
  )
  const { body, count, total } = answers[0]!
  if (isSingle && count !== 1) {
    const message = 'JSON object requested, multiple (or no) rows returned'
    throw refusal(406, 'PGRST116', message, `The result contains ${count} rows`)
  }
  const { offset = 0 } = question
  if (total !== null && offset > total) {
    const reason = `An offset of ${offset} was requested, but there are only ${total} rows.`
    throw refusal(416, 'PGRST103', 'Requested range not satisfiable', reason)
  }
  const range = count === 0 ? '*' : `${offset}-${offset + count - 1}`
  return new Response(isSingle ? body.slice(1, -1) : body, {
    headers: { 'content-type': 'application/json', 'content-range': `${range}/${total ?? '*'}` },
  })
}
