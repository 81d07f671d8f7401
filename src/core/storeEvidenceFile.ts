import { backendService, nothing } from './backendService'
import { ok } from './serviceResult'

const backend = backendService({ unavailable: 'Service unavailable.' })

/**
 * Stores a record's file under a path that no other file has. When the path is taken, an earlier attempt had arrived
 * though its answer had not.
 */
export async function storeEvidenceFile(path: string, file: Blob) {
  const stored = await backend.ask(
    ({ storage }) => storage.from('task-evidence').upload(path, file, { contentType: file.type }),
    { gives: nothing },
  )
  return stored.message === 'The resource already exists' ? ok() : stored
}
