import type { Ask } from './ask.ts'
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
  /** Of the answer; 200 if nothing is said. */
  status?: number
}

/** Answers the rows as JSON. A refusal takes back what `before` changed. */
export function answerRows(
  { ask, isSingle, isCounted, isHead }: Wishes & { ask: Ask },
  reader: Reader,
  { question, source, before = '', most, status }: Rows,
): Promise<Response> {
  const rows = reader.select(question, source, most)
  const all = isCounted
    ? `(select count(*) from ${source.from} as ${source.alias} where ${reader.where(question, source)})`
    : 'null'
  const body = isHead ? `''` : `coalesce(json_agg(one), '[]')`
  const sql = `${before} select ${body}, count(*), ${all} from (${rows}) as one`
  return ask(sql, reader.values.list, ({ row: [json, found, total] }) => {
    const count = Number(found)
    if (isSingle && count !== 1) {
      const message = 'JSON object requested, multiple (or no) rows returned'
      throw refusal(406, 'PGRST116', message, `The result contains ${count} rows`)
    }
    const { offset = 0 } = question
    if (total && offset > Number(total)) {
      const reason = `An offset of ${offset} was requested, but there are only ${total} rows.`
      throw refusal(416, 'PGRST103', 'Requested range not satisfiable', reason)
    }
    const range = count === 0 ? '*' : `${offset}-${offset + count - 1}`
    return new Response(isSingle ? json!.slice(1, -1) : json, {
      status,
      headers: { 'content-type': 'application/json', 'content-range': `${range}/${total ?? '*'}` },
    })
  })
}
