/*
 * Sends the evidence not yet marked attached, and allows each request more time the larger its
 * file.
 */
import { recordTaskEvidence } from '../recordTaskEvidence'
import { answerOf, backend, sendAll, type Queue } from './sending'

export const syncPendingEvidence = (queue: Queue) =>
  sendAll(
    queue,
    'pendingEvidence',
    (evidence) => answerOf(recordTaskEvidence(backend, evidence), evidence.file),
    ({ attached }) => !attached,
  )
