/*
 * Deletes the rows as the caller and then the bytes of just those rows. Names that are not there
 * or not theirs to remove are missing from the answer and raise no error.
 */
import { json, readJson } from '../http.ts'
import { removeBytes } from './bytes.ts'
import type { Asked } from './place.ts'

/** Removes those files that the caller may remove, and answers them. */
export async function removeFiles({ request, caller, local, bucket }: Asked): Promise<Response> {
  const { prefixes } = (await readJson(request)) as { prefixes: string[] }
  const removed = await local.database.as(caller, (transaction) =>
    transaction.query<{ version: string }>(
      'delete from storage.objects where bucket_id = $1 and name = any ($2) returning *',
      [bucket, prefixes],
    ),
  )
  // Comes after the delete, so that a failing one throws before any bytes are touched.
  await removeBytes(
    local,
    removed.rows.map((row) => row.version),
  )
  return json(removed.rows)
}
