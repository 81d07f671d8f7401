/*
 * Turns a request into a stream of bytes with a type and a cache rule, whether it came as a form
 * or bare, and refuses what the bucket does not take. Bare bytes are handed on unread, while a
 * form has to be read to its end to get at the file in it.
 */
import type { Bucket } from './buckets.ts'
import { type Bytes, upTo } from './bytes.ts'
import { refuseMetadata, refuseSize, refuseType } from './refusal.ts'

/** A file as it arrives. */
export interface SentFile {
  bytes: Bytes
  type: string
  cacheControl: string
}

/** What a form adds around the one file in it. */
const FORM_OVERHEAD = 64 * 1024

/**
 * A function, because a stream can be read only once.
 */
const EMPTY = () => new Blob([]).stream()

/** Reads what the client sent: a form around a picked file, or bare bytes. */
export async function readSentFile(request: Request, bucket: Bucket): Promise<SentFile> {
  const stated = request.headers.get('content-type') ?? 'application/octet-stream'
  if (request.headers.has('x-metadata')) throw refuseMetadata()
  const inForm = stated.startsWith('multipart/form-data')
  const limit = bucket.largestFile + (inForm ? FORM_OVERHEAD : 0)
  // Without the header this compares 0 and passes, so `readForm` holds the form to the limit again
  // while reading.
  if (Number(request.headers.get('content-length')) > limit) throw refuseSize()
  const sent = inForm
    ? await readForm(request, stated, limit)
    : {
        bytes: request.body ?? EMPTY(),
        type: stated,
        cacheControl: request.headers.get('cache-control') ?? 'no-cache',
      }
  if (!accepts(bucket, sent.type)) throw refuseType(sent.type)
  return sent
}

async function readForm(request: Request, stated: string, limit: number): Promise<SentFile> {
  const bytes = upTo(limit, request.body ?? EMPTY())
  // The content type goes along because it holds the boundary between the form's fields.
  const form = await new Response(bytes, { headers: { 'content-type': stated } }).formData()
  if (form.has('metadata')) throw refuseMetadata()
  const file = [...form.values()].find((value) => value instanceof File)
  return {
    bytes: file?.stream() ?? EMPTY(),
    type: file?.type || 'application/octet-stream',
    cacheControl: `max-age=${String(form.get('cacheControl') ?? 3600)}`,
  }
}

function accepts(bucket: Bucket, type: string): boolean {
  const plain = type.split(';', 1)[0]?.trim().toLowerCase() ?? ''
  return (
    bucket.types?.some(
      (allowed) => allowed === plain || (allowed.endsWith('/*') && plain.startsWith(allowed.slice(0, -1))),
    ) ?? true
  )
}
