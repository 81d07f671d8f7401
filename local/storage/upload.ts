import { randomUUID } from 'node:crypto'
import { json } from '../http.ts'
import type { Transaction } from '../postgres/database.ts'
import { findBucket } from './buckets.ts'
import { keepBytes, removeBytes } from './bytes.ts'
import type { Asked, Place } from './place.ts'
import { readSentFile } from './sent.ts'

const ADD = `
  insert into storage.objects (id, bucket_id, name, version, metadata, owner, owner_id)
  values ($1, $2, $3, $4, $5, auth.uid(), auth.uid()::text)`

const REPLACE = `${ADD}
  on conflict (bucket_id, name) do update set version = excluded.version, metadata = excluded.metadata,
    owner = excluded.owner, owner_id = excluded.owner_id, updated_at = now()`

export const upload = (asked: Asked) => storeFile(asked, asked.request.headers.get('x-upsert') === 'true')

export const overwrite = (asked: Asked) => storeFile(asked, true)

/** Stores a file where the caller's own rights allow it. */
export async function storeFile(asked: Asked, replace: boolean): Promise<Response> {
  const { request, caller, local } = asked
  const bucket = await findBucket(local, asked.bucket)
  await tryRow(asked, replace)
  const { bytes, type, cacheControl } = await readSentFile(request, bucket)
  const version = randomUUID()
  const size = await keepBytes(local, version, bytes, bucket.largestFile)
  const metadata = { size, contentLength: size, mimetype: type, cacheControl, eTag: `"${version}"` }
  try {
    const written = await local.database.as(caller, (transaction) =>
      writeRow(transaction, asked, replace, version, metadata),
    )
    if (written.replaced) await removeBytes(local, [written.replaced])
    return json({ Id: written.id, Key: `${asked.bucket}/${asked.name}` })
  } catch (error) {
    await removeBytes(local, [version])
    throw error
  }
}

/** Refuses what the caller may not store, before its bytes are taken and could fill the disk. */
export async function tryRow(asked: Asked, replace: boolean): Promise<void> {
  await asked.local.database.as(asked.caller, async (transaction) => {
    await writeRow(transaction, asked, replace, randomUUID(), {})
    await transaction.rollback()
  })
}

/** The row is what makes the bytes a file. Answers its id, and the version that it had before. */
async function writeRow(
  transaction: Transaction,
  { bucket, name }: Place,
  replace: boolean,
  version: string,
  metadata: object,
): Promise<{ id: string; replaced?: string }> {
  const known = replace
    ? await transaction.query<{ id: string; version: string }>(
        'select id, version from storage.objects where bucket_id = $1 and name = $2',
        [bucket, name],
      )
    : undefined
  const before = known?.rows[0]
  const id = before?.id ?? randomUUID()
  await transaction.query(replace ? REPLACE : ADD, [id, bucket, name, version, metadata])
  return { id, replaced: before?.version }
}
