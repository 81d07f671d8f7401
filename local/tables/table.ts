import { answerRows } from './answer.ts'
import type { Asked } from './asked.ts'
import { readQuestion } from './question.ts'
import { Reader } from './reading.ts'
import { CHANGES } from './writing.ts'

const ALL = Number.MAX_SAFE_INTEGER

export const readTable = (asked: Asked) => {
  const reader = new Reader(asked.catalogue)
  const rows = { question: readQuestion(asked.query), source: reader.table(asked.name) }
  return answerRows(asked.transaction, reader, rows, asked)
}

export async function changeTable(asked: Asked): Promise<Response> {
  const { catalogue, method, name, preferences, query, transaction } = asked
  const reader = new Reader(catalogue)
  const source = reader.table(name)
  const question = readQuestion(query)
  const [, resolution] = /resolution=(merge|ignore)/.exec(preferences) ?? []
  const { key } = catalogue.tables.get(name)!
  const change = CHANGES[method]!(
    { ...asked, source, question, key, resolution: resolution as 'merge' },
    reader,
  )
  const status = method === 'POST' ? 201 : 200
  if (preferences.includes('return=representation')) {
    const before = `with changed as (${change} returning ${source.alias}.*)`
    const rows = {
      before,
      source: reader.rows(name, source.columns, 'changed'),
      question: { ...question, filters: [] },
    }
    const answer = await answerRows(transaction, reader, { ...rows, most: ALL }, asked)
    return new Response(answer.body, { status, headers: answer.headers })
  }
  const { affectedRows } = await transaction.query(change, reader.values.list)
  return new Response(null, {
    status: method === 'POST' ? 201 : 204,
    headers: { 'content-range': `*/${asked.isCounted ? affectedRows : '*'}` },
  })
}
