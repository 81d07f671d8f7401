/*
 * Answers one page of a folder, worked out from the full names in `storage.objects`. The folder's
 * own part is cut off each name; a rest without a slash is a file, and the first part of any other
 * rest is a folder, given once. The query runs as the caller, so a folder shows only through files
 * that they may see.
 */
import { json, readJson } from '../http.ts'
import type { Asked } from './place.ts'

interface Listing {
  prefix: string
  limit: number
  offset: number
  search?: string
  sortBy: { column: string; order: string }
}

const SORTABLE = ['name', 'created_at', 'updated_at', 'last_accessed_at']

/** What lies directly in one folder. A folder has no row of its own and so no id. */
export async function listFiles({ request, caller, local, bucket }: Asked): Promise<Response> {
  const { prefix, limit, offset, search, sortBy } = (await readJson(request)) as Listing
  // Column and order are put into the SQL as text, since a parameter cannot name a column; these
  // two lines let only known words through.
  const column = SORTABLE.includes(sortBy.column) ? sortBy.column : 'name'
  const order = sortBy.order === 'desc' ? 'desc' : 'asc'
  // `plans` and `plans//` both become `plans/`, which keeps `plans-old/a.pdf` out. An empty prefix
  // stays empty and means the whole bucket.
  const folder = prefix.replace(/\/*$/, prefix && '/')
  const found = await local.database.as(caller, (transaction) =>
    transaction.query(
      `with below as (
         select substr(name, length($2) + 1) as rest, * from storage.objects
         where bucket_id = $1 and starts_with(name, $2)
       ), entries as (
         select rest as name, id, created_at, updated_at, last_accessed_at, metadata from below where rest not like '%/%'
         union all
         select distinct split_part(rest, '/', 1), null::uuid, null::timestamptz, null::timestamptz, null::timestamptz,
           null::jsonb from below where rest like '%/%'
       )
       select * from entries where starts_with(lower(name), lower($3)) order by ${column} ${order}, name
       limit $4 offset $5`,
      [bucket, folder, search ?? '', limit, offset],
    ),
  )
  return json(found.rows)
}
