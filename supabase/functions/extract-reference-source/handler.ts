import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject } from '../shared/backend.ts'
import type { Handler, Settings } from '../shared/settings.ts'
import { fetchStoredFile } from '../shared/storedFile.ts'
import type { Before, Piece } from './reading/piece.ts'
import { readFile } from './reading/readFile.ts'
import { NeedsOcr, Unreadable } from './reading/unreadable.ts'

interface Started extends Before {
  /** Where the file lies, when it is ours to read. */
  path?: string
  attempt: number
  /** How far somebody else has come with it. */
  status?: string
}

interface Outcome extends Partial<Piece> {
  /** A file that goes on can be taken up by anybody, as if for the first time. */
  status: 'NOT_ATTEMPTED' | 'SUCCEEDED' | 'FAILED' | 'REQUIRES_OCR'
  error?: string
}

/** A page that ends the function each time would never be told of otherwise. */
const MOST_ATTEMPTS = 3

/**
 * Reads the text of a reference's source file, so that it can be searched for limits. A long file takes several calls:
 * as long as the answer has `pagesRead`, the next call goes on from there.
 */
export const handler: Handler = (request, settings) =>
  answer<{ sourceFileId: string }>(request, async ({ sourceFileId }) => {
    const file = { p_source_file_id: sourceFileId }
    const started = await callForPerson<Started>(
      request,
      settings,
      'start_norva_site_safety_reference_extraction',
      file,
    )
    if (!started.path) return { extractionStatus: started.status, message: '' }
    const { status, text, error, next, pages } = await extract(settings, started.path, started)
    await callForProject(settings, 'save_norva_site_safety_reference_extraction', {
      ...file,
      p_page: started.page,
      p_status: status,
      p_next: next,
      p_text: text,
      p_error: error,
    })
    if (next) return { extractionStatus: 'PROCESSING', message: '', pagesRead: next, pages }
    return { extractionStatus: status, message: error ?? '' }
  })

async function extract(settings: Settings, path: string, before: Started): Promise<Outcome> {
  try {
    if (before.attempt > MOST_ATTEMPTS) throw new Unreadable()
    const file = await fetchStoredFile(settings, 'reference-library-sources', path)
    if (!file) throw new Unreadable('FILE NOT FOUND')
    const piece = await readFile(file.bytes, file.type, before)
    return { status: piece.next ? 'NOT_ATTEMPTED' : 'SUCCEEDED', ...piece }
  } catch (error) {
    const reason = error instanceof Unreadable ? error : new Unreadable()
    if (reason !== error) console.error(error)
    return { status: error instanceof NeedsOcr ? 'REQUIRES_OCR' : 'FAILED', error: reason.message }
  }
}
