import { createWriteStream } from 'node:fs'
import { mkdir, open, readdir, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { ReadableStream as NodeStream } from 'node:stream/web'
import type { Local } from '../http.ts'
import { refuseMissing, refuseSize } from './refusal.ts'

// Bytes lie under an id of their own and never under the name that a person chose, so no name can lead out of the
// folder. A row names its bytes only once they are complete; bytes that no row names can be opened by nobody.

const folderOf = (local: Local) => join(local.folder, 'files')

export type Bytes = ReadableStream<Uint8Array>

/** Passes on no more than is allowed, so that too large a file fills neither the memory nor the disk. */
export function upTo(limit: number, bytes: Bytes): Bytes {
  let size = 0
  const counting = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, passed) {
      size += chunk.byteLength
      if (size > limit) passed.error(refuseSize())
      else passed.enqueue(chunk)
    },
  })
  return bytes.pipeThrough(counting)
}

/** Answers how many there were. */
export async function keepBytes(local: Local, id: string, bytes: Bytes, limit: number): Promise<number> {
  await mkdir(folderOf(local), { recursive: true })
  const file = createWriteStream(join(folderOf(local), id), { flags: 'wx' })
  try {
    await pipeline(Readable.fromWeb(upTo(limit, bytes) as NodeStream), file)
  } catch (error) {
    await removeBytes(local, [id])
    throw error
  }
  return file.bytesWritten
}

/** Opened before the answer begins, since a file can be removed between finding its row and reading it. */
export async function readBytes(local: Local, id: string, start: number, end: number): Promise<Bytes> {
  const file = await open(join(folderOf(local), id)).catch(() => {
    throw refuseMissing()
  })
  return Readable.toWeb(file.createReadStream({ start, end })) as Bytes
}

export async function removeBytes(local: Local, ids: string[]): Promise<void> {
  await Promise.all(ids.map((id) => rm(join(folderOf(local), id), { force: true })))
}

/** What lies in a data folder with no other records: those that were set aside have files of their own. */
const ALONE = /^(installation\.json|records(\.key)?|files|mails|until-.+|development|in-use-by-.+)$/

/** Clears away what an interrupted upload or removal left behind. Only for a server that takes no requests yet. */
export async function removeUnclaimedBytes(local: Local): Promise<void> {
  // Anything else may be or hold records from before an update, or from after it, which name files too.
  if (!(await readdir(local.folder)).every((name) => ALONE.test(name))) return
  const kept = await readdir(folderOf(local)).catch(() => [])
  const claimed = await local.database.asHost((transaction) =>
    transaction.query<{ version: string }>('select version from storage.objects'),
  )
  const versions = new Set(claimed.rows.map((row) => row.version))
  await removeBytes(
    local,
    kept.filter((id) => !versions.has(id)),
  )
}
