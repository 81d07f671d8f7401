import { type Endpoint, parseJson, readText } from '../http.ts'
import type { Transaction } from '../postgres/database.ts'
import { type Wishes, answerRows } from './answer.ts'
import { callOf, findFunction } from './calling.ts'
import { type Catalogue, catalogueOf } from './catalogue.ts'
import { readQuestion } from './question.ts'
import { MOST_ROWS, Reader } from './reading.ts'
import { explain, refusal } from './refusal.ts'
import { CHANGES } from './writing.ts'

interface Asked extends Wishes {
  method: string
  /** Of the table or the function. */
  name: string
  query: URLSearchParams
  body: string
  /** What the header `Prefer` says. */
  preferences: string
  catalogue: Catalogue
  transaction: Transaction
}

const ALL = Number.MAX_SAFE_INTEGER

const readTable = (asked: Asked) => {
  const reader = new Reader(asked.catalogue)
  const rows = { question: readQuestion(asked.query), source: reader.table(asked.name) }
  return answerRows(asked.transaction, reader, rows, asked)
}

async function changeTable(asked: Asked): Promise<Response> {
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

/** A request that only reads carries the arguments in its address, among the filters. */
function takeArguments({ catalogue, name, query }: Asked): string {
  const taken = catalogue.functions.filter((one) => one.name === name).flatMap((one) => one.given)
  const names = new Set(taken.map(([argument]) => argument))
  const given = [...query].filter(([key]) => names.has(key))
  for (const [key] of given) query.delete(key)
  return JSON.stringify(Object.fromEntries(given))
}

async function callFunction(asked: Asked): Promise<Response> {
  const { catalogue, method, name, query, transaction } = asked
  const json = method === 'POST' ? asked.body || '{}' : takeArguments(asked)
  const given = Object.keys(Object(parseJson(json)))
  const reader = new Reader(catalogue)
  const called = findFunction(catalogue, name, given)
  const { call, from } = callOf(called, given, json, reader.values)
  if (called.columns) {
    const before = `with answered as materialized (select answered.* from ${from && `${from}, `}${call} as answered)`
    const source = reader.rows(called.table ?? name, called.columns, 'answered')
    const isSingle = asked.isSingle || !called.isSet
    return answerRows(
      transaction,
      reader,
      { question: readQuestion(query), source, before },
      { ...asked, isSingle },
    )
  }
  const { rows } = await transaction.query<{ body: string | null }>(
    `select ${called.isVoid ? 'value' : `${called.isSet ? `coalesce(json_agg(value), '[]')` : 'to_json(value)'}::text`} as body
     from (select ${call} as value ${from && `from ${from}`} limit ${MOST_ROWS}) as answered`,
    reader.values.list,
  )
  if (called.isVoid) return new Response(null, { status: 204 })
  return new Response(rows[0]?.body ?? 'null', { headers: { 'content-type': 'application/json' } })
}

/** What the client library can ask for and we do not do; done otherwise it would go unnoticed. */
const UNKNOWN_PREFERENCES = /missing=default|max-affected|tx=rollback/

function operationFor(method: string, isFunction: boolean) {
  if (method === 'GET' || method === 'HEAD') return isFunction ? callFunction : readTable
  if (isFunction) return method === 'POST' ? callFunction : undefined
  return method in CHANGES ? changeTable : undefined
}

/** Tables and functions, `/rest/v1`. Who may do what is decided by the database, under the caller's own role. */
export const tables: Endpoint = async (request, path, caller, { database }) => {
  const { method, headers, url } = request
  const preferences = headers.get('prefer') ?? ''
  const [, start, name = ''] = /^\/(rpc\/)?([^/]+)$/.exec(decodeURIComponent(path)) ?? []
  const operation = operationFor(method, start !== undefined)
  const schema = headers.get('accept-profile') ?? headers.get('content-profile') ?? 'public'
  const unknown = UNKNOWN_PREFERENCES.exec(preferences)
  if (!operation || !name) throw refusal(405, 'PGRST117', `Unsupported HTTP method: ${method}`)
  if (schema !== 'public') throw refusal(406, 'PGRST106', `Invalid schema: ${schema}`)
  if (unknown) throw refusal(400, 'PGRST122', `Invalid preferences given: ${unknown[0]}`)

  const asked = {
    method,
    name,
    preferences,
    query: new URL(url).searchParams,
    body: await readText(request),
    catalogue: await catalogueOf(database),
    isSingle: headers.get('accept')?.startsWith('application/vnd.pgrst.object') ?? false,
    isCounted: preferences.includes('count='),
    isHead: method === 'HEAD',
  }
  return database
    .as(caller, (transaction) => operation({ ...asked, transaction }))
    .catch((error) => {
      throw explain(error, caller)
    })
}
