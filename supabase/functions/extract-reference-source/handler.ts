import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject } from '../shared/backend.ts'
import { asProject } from '../shared/projectKey.ts'
import { type Handler, need, type Settings } from '../shared/settings.ts'
import { readFile } from './reading/readFile.ts'
import { NeedsOcr, Unreadable } from './reading/unreadable.ts'

interface Started {
  /** Where the file lies, when it is ours to read. */
  path?: string
  /** How far somebody else has come with it. */
  status?: string
}

interface Outcome {
  status: 'SUCCEEDED' | 'FAILED' | 'REQUIRES_OCR'
  text?: string
  error?: string
}

/** Reads the text of a reference's source file, so that it can be searched for limits. */
export const handler: Handler = (request, settings) =>
  answer<{ sourceFileId: string }>(request, async ({ sourceFileId }) => {
    const file = { p_source_file_id: sourceFileId }
    const { path, status } = await callForPerson<Started>(
      request,
      settings,
      'start_norva_site_safety_reference_extraction',
      file,
    )
    if (!path) return { extractionStatus: status, message: '' }
    const outcome = await extract(settings, path)
    await callForProject(settings, 'finish_norva_site_safety_reference_extraction', {
      ...file,
      p_status: outcome.status,
      p_text: outcome.text,
      p_error: outcome.error,
    })
    return { extractionStatus: outcome.status, message: outcome.error ?? '' }
  })

async function extract(settings: Settings, path: string): Promise<Outcome> {
  try {
    const file = await fetchFile(settings, path)
    const text = await readFile(new Uint8Array(await file.arrayBuffer()), file.type)
    return { status: 'SUCCEEDED', text }
  } catch (error) {
    const reason = error instanceof Unreadable ? error : new Unreadable()
    if (reason !== error) console.error(error)
    return { status: error instanceof NeedsOcr ? 'REQUIRES_OCR' : 'FAILED', error: reason.message }
  }
}

async function fetchFile(settings: Settings, path: string): Promise<Blob> {
  const address = path.split('/').map(encodeURIComponent).join('/')
  const response = await fetch(
    `${need(settings, 'SUPABASE_URL')}/storage/v1/object/reference-library-sources/${address}`,
    { headers: asProject(settings) },
  )
  if (!response.ok) throw new Unreadable('FILE NOT FOUND')
  return response.blob()
}
