import type { Local } from '../http.ts'
import { refuseBucket } from './refusal.ts'

/** Rules that the storage itself keeps; who may do what is decided by row security. */
export interface Bucket {
  open: boolean
  largestFile: number
  /** Such as `image/png` or `image/*`; every type when there is no list. */
  types: string[] | null
}

/** What a hosted project allows where a bucket names no limit. */
const LARGEST_FILE = 50 * 1024 * 1024

export async function findBucket(local: Local, id: string): Promise<Bucket> {
  const found = await local.database.asHost((transaction) =>
    transaction.query<Bucket>(
      `select public as open, coalesce(file_size_limit, $2)::float8 as "largestFile", allowed_mime_types as types
       from storage.buckets where id = $1`,
      [id, LARGEST_FILE],
    ),
  )
  const bucket = found.rows[0]
  if (!bucket) throw refuseBucket()
  return bucket
}
