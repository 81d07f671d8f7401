import { forgetInspection } from '../inspectionDrafts'
import { inspectionService, type InspectionOutcome } from '../inspectionService'
import { isOfflineError } from '@/core/isOfflineError'
import type { PendingInspection } from './records'
import { answerOf, note, sendEach, type Outcome, type Queue } from './sending'

/** Writes down what changed, so that a later run goes on from there. */
type Keep = (changes: Partial<PendingInspection>) => Promise<unknown>

/** What became of an attempt to send an inspection. */
export interface InspectionAttempt {
  became: Outcome
  /** What the backend made of it, if it was recorded now. */
  outcome: InspectionOutcome | null
  /** Why the backend did not take it, or ''. */
  refusal: string
}

const byAge = (one: PendingInspection, other: PendingInspection) =>
  one.createdAt < other.createdAt ? -1 : Number(one.createdAt > other.createdAt)

export const inspectionsIn = async ({ database }: Pick<Queue, 'database'>) =>
  (await database.getAll('pendingInspections')).toSorted(byAge)

export const syncPendingInspections = async (queue: Queue) =>
  sendEach(queue, await inspectionsIn(queue), async (queued) => (await sendInspection(queue, queued)).became)

/** Records an inspection, then sends its photos, then its signature. */
export async function sendInspection(queue: Queue, queued: PendingInspection): Promise<InspectionAttempt> {
  const inspection = { ...queued }
  const keep: Keep = (changes) => note(queue, 'pendingInspections', Object.assign(inspection, changes))

  let outcome: InspectionOutcome | null = null
  if (!inspection.serverInspectionId) {
    const recorded = await record(inspection, keep)
    if (typeof recorded === 'string') {
      if (isOfflineError(recorded)) return { became: 'waiting', outcome, refusal: '' }
      await keep({ status: 'failed', error: recorded })
      return { became: 'failed', outcome, refusal: recorded }
    }
    outcome = recorded
  }
  const isComplete = (await sendPhotos(inspection, keep)) && (await sign(inspection, keep))
  if (isComplete) await forgetInspection(inspection.id, queue.database)
  return { became: isComplete ? 'synced' : 'failed', outcome, refusal: '' }
}

/** Answers what the backend made of it, or why it did not take it. */
async function record(inspection: PendingInspection, keep: Keep) {
  const { assetId, templateId, answers, notes, performer, nextDueAt } = inspection
  const { data, message } = await answerOf(
    inspectionService.recordInspection(assetId, templateId, answers, notes, performer, nextDueAt),
  )
  if (!data?.inspectionId) return message || 'Unable to record this inspection.'
  await keep({ serverInspectionId: data.inspectionId, status: 'pending', error: null })
  return data
}

/** One that fails does not hold up the others. */
async function sendPhotos(inspection: PendingInspection, keep: Keep) {
  for (const photo of inspection.photos) {
    const sent = await answerOf(
      inspectionService.uploadDefectPhoto({ ...sentWith(inspection), ...photo }),
      photo.file,
    )
    if (sent.success) await keep({ photos: inspection.photos.filter((other) => other !== photo) })
  }
  return inspection.photos.length === 0
}

async function sign(inspection: PendingInspection, keep: Keep) {
  const { id, signature: file } = inspection
  if (!file) return true
  const signed = await answerOf(inspectionService.signInspection({ ...sentWith(inspection), id, file }), file)
  if (!signed.success) await keep({ error: signed.message || 'Unable to send the signature.' })
  return signed.success
}

const sentWith = ({ organizationId, assetId, serverInspectionId }: PendingInspection) => ({
  organizationId,
  equipmentId: assetId,
  inspectionId: serverInspectionId!,
})
