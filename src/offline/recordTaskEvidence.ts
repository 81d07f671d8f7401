import type { backendService } from '@/core/backendService'
import type { NewEvidence } from './queue/records'
import { storedFileName } from '@/core/storedFileName'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'

/**
 * Stores a task's file and records it there, from the task's page and from the device's queue alike. Every attempt
 * stores it under the same path, by which the backend knows what it has already.
 */
export function recordTaskEvidence(
  backend: ReturnType<typeof backendService>,
  { id, organizationId, localTaskId, file, fileName, fileKind }: NewEvidence & { id: string },
) {
  const path = `${organizationId}/TASK/${localTaskId}/${id}-${storedFileName(fileName)}`
  return storeEvidenceFile(path, file, () =>
    backend.call(
      'record_norva_site_safety_evidence',
      { p_entity_type: 'TASK', p_entity_id: localTaskId, p_file_path: path, p_file_kind: fileKind },
      {
        unconfirmed: 'Unable to record this evidence.',
        gives: ({ evidenceId }: { evidenceId: string }) => ({ evidenceId }),
      },
    ),
  )
}
