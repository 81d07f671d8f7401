/*
 * Walks the seed folder and puts each file through the ordinary `upload`, wrapped in a request
 * made up for it, so that its name passes the same check in `placeOf` as one sent by a client.
 */
import { existsSync } from 'node:fs'
import { readFile, readdir } from 'node:fs/promises'
import { join, relative } from 'node:path'
import { typeOf } from '../fileTypes.ts'
import type { Local } from '../http.ts'
import { placeOf } from './place.ts'
import { upload } from './upload.ts'

/** Stores the demonstration's files: each lies in `supabase/seed/<bucket>/` under the name that it gets there. */
export async function seedFiles(local: Local, root: string): Promise<void> {
  const folder = join(root, 'supabase/seed')
  // A project without the folder has nothing to store; `readdir` would throw.
  if (!existsSync(folder)) return
  const entries = await readdir(folder, { recursive: true, withFileTypes: true })
  // A file lying directly in the seed folder has no bucket above it and is passed over.
  for (const entry of entries.filter((found) => found.isFile() && found.parentPath !== folder)) {
    const path = join(entry.parentPath, entry.name)
    const request = new Request(local.origin, {
      method: 'POST',
      headers: { 'content-type': typeOf(path) },
      body: await readFile(path),
    })
    const caller = { role: 'service_role' as const, claims: {} }
    await upload({ ...placeOf(relative(folder, path)), request, caller, local })
  }
}
