/*
 * Puts a reference's file into the storage bucket and records it with the backend, hands out
 * short-lived links to stored files, and drives text extraction turn by turn. An upload has a
 * fixed order: the bytes go first, then the record that points at their path. Its size is not
 * checked on the way, so callers ask `isTooLarge` beforehand.
 */
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { storedFileName } from '@/core/storedFileName'
import { library } from './backend'
import type { ExtractionOutcome } from './records'

const BUCKET = 'reference-library-sources'
const LINK_SECONDS = 300

/** What the bucket takes. */
const MOST_MEGABYTES = 50

/**
 * Strictly greater, so a file of exactly 50 × 1024 × 1024 = 52,428,800 bytes still passes.
 */
export const isTooLarge = (file: File) => file.size > MOST_MEGABYTES * 1024 * 1024

/** In lower-case hexadecimal; null where the browser cannot tell. */
async function checksumOf(file: File): Promise<string | null> {
  try {
    const digest = await crypto.subtle.digest('SHA-256', await file.arrayBuffer())
    // Each byte needs two digits: 10 gives `a`, padded to `0a`. The 32 bytes of a digest thus make
    // 64 characters.
    return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
  } catch {
    return null
  }
}

export const uploadSourceFile = (referenceId: string, organizationId: string | null, file: File) =>
  library.attempt(async ({ storage }) => {
    // `sourceFileName` cuts this id and its hyphen off again for display, so the two patterns have
    // to change together.
    const name = `${crypto.randomUUID()}-${storedFileName(file.name)}`
    const path = `${organizationId ?? 'global'}/${referenceId}/${name}`
    const stored = await library.ask(() => storage.from(BUCKET).upload(path, file, { upsert: false }))
    if (!stored.success) return stored
    return library.act('record_norva_site_safety_reference_source_file', {
      p_reference_id: referenceId,
      p_storage_path: path,
      p_file_type: file.type || 'application/octet-stream',
      p_file_size: file.size,
      p_checksum_sha256: await checksumOf(file),
      p_source_url: null,
    })
  })

/** Answers an address that opens the file for a few minutes. */
export const getSourceFileSignedUrl = (path: string) =>
  library.attempt(async ({ storage }) => {
    const { data, error } = await storage.from(BUCKET).createSignedUrl(path, LINK_SECONDS)
    return data?.signedUrl
      ? ok(data.signedUrl)
      : fail(error?.message || 'Unable to generate a link for this file.')
  })

/** Has the backend read a file's text, which `getSourceFiles` then gives. A long file takes it several turns. */
export async function extractSourceFile(
  sourceFileId: string,
  onTurn?: (outcome: ExtractionOutcome) => void,
): Promise<ServiceResult<ExtractionOutcome>> {
  for (;;) {
    const result = await library.invoke<ExtractionOutcome, ExtractionOutcome>(
      'extract-reference-source',
      { sourceFileId },
      { refused: 'Unable to extract this source file.', gives: (outcome) => outcome! },
    )
    // Only an outcome with a `pagesRead` above zero leads to another turn. A failure, or an
    // outcome without that number, ends the loop and is the answer.
    if (!result.data?.pagesRead) return result
    onTurn?.(result.data)
  }
}
