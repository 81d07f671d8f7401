/*
 * Sends the inspections waiting on this device, oldest first. Each goes through three steps in a
 * fixed order, since photos and signature need the id that recording returns. After each success
 * the stored copy is updated, so a later run skips what has arrived. The copy is deleted once
 * nothing is left to send.
 */
import { inspectionService } from '../inspectionService'
import { isOfflineError } from '../isOfflineError'
import type { PendingInspection } from './records'
import { answerOf, note, sendEach, type Queue } from './sending'

/** Writes down what changed, so that a later run goes on from there. */
type Keep = (changes: Partial<PendingInspection>) => Promise<unknown>

const byAge = (one: PendingInspection, other: PendingInspection) =>
  one.createdAt < other.createdAt ? -1 : Number(one.createdAt > other.createdAt)

export const inspectionsIn = async ({ database }: Pick<Queue, 'database'>) =>
  (await database.getAll('pendingInspections')).toSorted(byAge)

/** Records each inspection, then sends its photos, then its signature. */
export async function syncPendingInspections(queue: Queue) {
  return sendEach(queue, await inspectionsIn(queue), async (queued) => {
    // Later steps read their predecessors' changes from this copy, which keep alters and stores.
    const inspection = { ...queued }
    const keep: Keep = (changes) => note(queue, 'pendingInspections', Object.assign(inspection, changes))

    // An id from an earlier run means it is recorded already; sending it again could record it
    // twice.
    const refusal = inspection.serverInspectionId ? '' : await record(inspection, keep)
    // Without a network nothing is noted, and the inspection stays as it was.
    if (refusal && isOfflineError(refusal)) return 'waiting'
    if (refusal) {
      await keep({ status: 'failed', error: refusal })
      return 'failed'
    }
    // The signature is not tried while a photo is left.
    if (!(await sendPhotos(inspection, keep)) || !(await sign(inspection, keep))) return 'failed'
    await queue.database.delete('pendingInspections', inspection.id)
    return 'synced'
  })
}

/** Answers why the backend did not take it, or ''. */
async function record(inspection: PendingInspection, keep: Keep) {
  const { assetId, templateId, answers, notes, performer, nextDueAt } = inspection
  const { data, message } = await answerOf(
    inspectionService.recordInspection(assetId, templateId, answers, notes, performer, nextDueAt),
  )
  // The fallback matters: an empty text would count as success.
  if (!data?.inspectionId) return message || 'Unable to record this inspection.'
  await keep({ serverInspectionId: data.inspectionId, status: 'pending', error: null })
  return ''
}

/** One that fails does not hold up the others. */
async function sendPhotos(inspection: PendingInspection, keep: Keep) {
  for (const photo of inspection.photos) {
    const sent = await answerOf(
      inspectionService.uploadDefectPhoto({ ...sentWith(inspection), ...photo }),
      photo.file,
    )
    // Filtering makes a new list, so the loop still walks the old one. If the second of three
    // photos fails, that one alone remains for the next run.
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
