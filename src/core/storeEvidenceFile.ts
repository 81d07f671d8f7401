import { backendService, nothing } from './backendService'
import type { ServiceResult } from './serviceResult'

const backend = backendService({ unavailable: 'Service unavailable.' })

/**
 * Stores a record's file under a path that no other file has, then has the backend record it. When the path is taken,
 * an earlier attempt had arrived though its answer had not.
 */
export async function storeEvidenceFile<T>(
  path: string,
  file: Blob,
  record: () => Promise<ServiceResult<T>>,
): Promise<ServiceResult<T>> {
  const stored = await backend.ask(
    ({ storage }) => storage.from('task-evidence').upload(path, file, { contentType: file.type }),
    { gives: nothing },
  )
  return stored.success || stored.message === 'The resource already exists' ? record() : stored
}
