import { storedFileName } from '../storedFileName'
import { storeEvidenceFile } from '../storeEvidenceFile'
import type { PendingEvidence } from './records'
import { answerOf, backend, sendAll, type Queue } from './sending'

export const syncPendingEvidence = (queue: Queue) =>
  sendAll(queue, 'pendingEvidence', (evidence) => answerOf(sendEvidence(evidence), evidence.file))

/** Every attempt stores the file under the same path, by which the backend knows what it has already. */
async function sendEvidence({ id, organizationId, localTaskId, file, fileName, fileKind }: PendingEvidence) {
  const path = `${organizationId}/TASK/${localTaskId}/${id}-${storedFileName(fileName)}`
  const stored = await storeEvidenceFile(path, file)
  if (!stored.success) return stored
  return backend.call(
    'record_norva_site_safety_evidence',
    { p_entity_type: 'TASK', p_entity_id: localTaskId, p_file_path: path, p_file_kind: fileKind },
    { unconfirmed: 'Unable to record this evidence.' },
  )
}
