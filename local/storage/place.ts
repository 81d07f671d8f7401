import type { Local } from '../http.ts'
import type { Caller } from '../postgres/database.ts'
import { refuseName } from './refusal.ts'

/** Where a stored file is found: its bucket, and its name in it. */
export interface Place {
  bucket: string
  name: string
}

/** One request for files. The name is empty where it is about the bucket. */
export interface Asked extends Place {
  request: Request
  caller: Caller
  local: Local
}

/** What a hosted project accepts. A file from a phone with an Arabic name must be renamed by whoever sends it. */
const ALLOWED = /^[\w/!.*'() &$@=;:+,?-]+$/

/** Browsers resolve such parts away, so a name with one could never be asked for again. */
const hasEmptyPart = (name: string) => name.split('/').some((part) => /^\.{0,2}$/.test(part))

export function placeOf(path: string): Place {
  const text = decode(path)
  const [bucket = ''] = text.split('/', 1)
  if (bucket === text) return { bucket, name: '' }
  const name = text.slice(bucket.length + 1)
  if (!ALLOWED.test(name) || hasEmptyPart(name)) throw refuseName(name)
  return { bucket, name }
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    throw refuseName(path)
  }
}
