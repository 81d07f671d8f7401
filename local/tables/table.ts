/*
 * Answers reads and changes of one table by turning the request into SQL. A read goes straight to
 * `answerRows`, while a change is first built as a statement by the entry in `CHANGES` for its
 * method. That statement then either stands in front of a read of the rows it returned, or runs
 * alone and answers a bare status with the count.
 */
import { answerRows } from './answer.ts'
import type { Asked } from './asked.ts'
import { readQuestion } from './question.ts'
import { Reader } from './reading.ts'
import { CHANGES, type Change } from './writing.ts'

export function readTable(asked: Asked): Promise<Response> {
  const reader = new Reader(asked.catalogue)
  return answerRows({ ...asked, ask: asked.asking(true) }, reader, {
    question: readQuestion(asked.query),
    source: reader.table(asked.name),
  })
}

export function changeTable(asked: Asked): Promise<Response> {
  const { asking, catalogue, method, name, preferences, query } = asked
  const ask = asking(false)
  const reader = new Reader(catalogue)
  const source = reader.table(name)
  const question = readQuestion(query)
  const resolution = /resolution=(merge|ignore)/.exec(preferences)?.[1] as Change['resolution']
  const { key } = catalogue.tables.get(name)!
  // Building the statement fills `reader.values` in the order of its `$1`, `$2` and so on, so the
  // same reader has to go along to whatever runs it.
  const change = CHANGES[method]!({ ...asked, source, question, key, resolution }, reader)

  if (preferences.includes('return=representation')) {
    return answerRows({ ...asked, ask }, reader, {
      before: `with changed as (${change} returning ${source.alias}.*)`,
      source: reader.rows(name, source.columns, 'changed'),
      // Which rows to change was asked of what they were before.
      question: { ...question, filters: [] },
      most: Number.MAX_SAFE_INTEGER,
      status: method === 'POST' ? 201 : 200,
    })
  }
  return ask(change, reader.values.list, ({ count }) => {
    const headers = { 'content-range': `*/${asked.isCounted ? count : '*'}` }
    return new Response(null, { status: method === 'POST' ? 201 : 204, headers })
  })
}
