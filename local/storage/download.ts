/*
 * Answers requests for stored files: finds the row first, and opens its bytes only after that
 * transaction is over. The ways in differ in whose rights the row is sought with, the caller's or
 * the host's. Whoever calls `downloadUnchecked` must have settled beforehand that the file may be
 * seen.
 */
import type { Transaction } from '../postgres/database.ts'
import { findBucket } from './buckets.ts'
import { readBytes } from './bytes.ts'
import { headersFor, partOf, type StoredFile } from './headers.ts'
import type { Asked } from './place.ts'
import { refuseMissing } from './refusal.ts'

export async function download(asked: Asked): Promise<Response> {
  const file = await asked.local.database.as(asked.caller, (transaction) => findFile(transaction, asked))
  return send(asked, file, false)
}

/** For addresses that open a file to everyone who has them. */
export async function downloadUnchecked(asked: Asked, isPublic = false): Promise<Response> {
  const file = await asked.local.database.asHost((transaction) => findFile(transaction, asked))
  return send(asked, file, isPublic)
}

export async function downloadPublic(asked: Asked): Promise<Response> {
  const bucket = await findBucket(asked.local, asked.bucket)
  // A closed bucket gets the same answer as a missing file, so the reply does not tell them apart.
  if (!bucket.open) throw refuseMissing()
  return downloadUnchecked(asked, true)
}

async function findFile(transaction: Transaction, { bucket, name }: Asked): Promise<StoredFile> {
  const found = await transaction.query<StoredFile>(
    `select name, version, updated_at as "changedAt", (metadata ->> 'size')::float8 as size,
       metadata ->> 'mimetype' as type, metadata ->> 'cacheControl' as "cacheControl"
     from storage.objects where bucket_id = $1 and name = $2`,
    [bucket, name],
  )
  if (!found.rows[0]) throw refuseMissing()
  return found.rows[0]
}

async function send({ request, local }: Asked, file: StoredFile, isPublic: boolean): Promise<Response> {
  const headers = headersFor(file, request, isPublic)
  if (request.headers.get('if-none-match') === headers.get('etag')) {
    return new Response(null, { status: 304, headers })
  }
  const part = partOf(file, request)
  if (part === 'outside') {
    headers.set('content-range', `bytes */${file.size}`)
    return new Response(null, { status: 416, headers })
  }
  // Both ends are included, as in the range header: bytes 2 to 5 of a file of 10 make a length of
  // 5 - 2 + 1 = 4.
  const { start, end } = part === 'whole' ? { start: 0, end: file.size - 1 } : part
  if (part !== 'whole') headers.set('content-range', `bytes ${start}-${end}/${file.size}`)
  headers.set('content-length', String(end - start + 1))
  // An empty file would give an end of -1, which no read stream accepts. Its length still comes
  // out as 0.
  const isEmpty = request.method === 'HEAD' || file.size === 0
  const bytes = isEmpty ? null : await readBytes(local, file.version, start, end)
  return new Response(bytes, { status: part === 'whole' ? 200 : 206, headers })
}
