/*
 * Reads records by id in batches and gathers them into one map. lookUpPeople uses it to put names
 * to user ids.
 */
import type { backendService } from './backendService'
import { ok, type ServiceResult } from './serviceResult'
import type { Client, Answer } from './typedTables'

type Backend = ReturnType<typeof backendService>

interface Chosen<Row> {
  in: (column: 'id', ids: string[]) => PromiseLike<Answer<Row[]>>
}

/** With more ids the address becomes too long for servers. */
const IDS_IN_ONE_QUESTION = 100

/** Reads the records with these ids, each once, into a map by id. */
export async function lookUp<Row extends { id: string }>(
  backend: Backend,
  ids: (string | null)[],
  question: (client: Client) => Chosen<Row>,
): Promise<ServiceResult<Map<string | null, Row>>> {
  // Nulls and repeats are dropped here. With nothing left, no request is sent and the map comes
  // back empty.
  const distinct = [...new Set(ids)].filter((id) => id !== null)
  const found = new Map<string | null, Row>()
  for (let from = 0; from < distinct.length; from += IDS_IN_ONE_QUESTION) {
    // 250 distinct ids make three questions, of 100, 100 and 50.
    const some = distinct.slice(from, from + IDS_IN_ONE_QUESTION)
    const rows = await backend.ask<Row[]>((client) => question(client).in('id', some))
    // One failed batch fails the whole lookup, and what earlier batches found is dropped.
    if (!rows.success) return rows
    for (const row of rows.data) found.set(row.id, row)
  }
  return ok(found)
}

export const lookUpPeople = (backend: Backend, ids: (string | null)[]) =>
  lookUp<{ id: string; fullName: string }>(backend, ids, (client) =>
    client.from('users').select('id, fullName:full_name'),
  )
