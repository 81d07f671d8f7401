import { forgetInspection } from '../inspectionDrafts'
import { inspectionService, type InspectionOutcome } from '../inspectionService'
import { UNANSWERED } from '@/core/serviceResult'
import type { PendingInspection } from './records'
import { answerOf, byAge, note, requireSession, sendEach, type Outcome, type Queue } from './sending'

/** Writes down what changed, so that a later run goes on from there. */
type Keep = (changes: Partial<PendingInspection>) => Promise<unknown>

/** What became of an attempt to record an inspection. */
export interface InspectionAttempt {
  became: Outcome
  /** What the backend made of it, if it was recorded now. */
  outcome: InspectionOutcome | null
  /** Why the backend did not take it, or ''. */
  refusal: string
}

export const inspectionsIn = async ({ database }: Pick<Queue, 'database'>) =>
  (await database.getAll('pendingInspections')).toSorted(byAge)

/** Records each inspection, then sends its photos, then its signature. */
export const syncPendingInspections = async (queue: Queue) =>
  sendEach(queue, await inspectionsIn(queue), async (inspection) => {
    const { became } = await recordInspection(queue, inspection)
    return became === 'synced' ? sendFiles(queue, inspection) : became
  })

const keeping =
  (queue: Queue, inspection: PendingInspection): Keep =>
  (changes) =>
    note(queue, 'pendingInspections', Object.assign(inspection, changes))

/** Has the backend record it, unless it has already. */
export async function recordInspection(
  queue: Queue,
  inspection: PendingInspection,
): Promise<InspectionAttempt> {
  if (inspection.serverInspectionId) return { became: 'synced', outcome: null, refusal: '' }
  const keep = keeping(queue, inspection)
  const { assetId, templateId, answers, notes, performer, nextDueAt } = inspection
  const {
    data: outcome,
    message,
    code,
  } = await answerOf(
    inspectionService.recordInspection(assetId, templateId, answers, notes, performer, nextDueAt),
  )
  if (outcome?.inspectionId) {
    await keep({ serverInspectionId: outcome.inspectionId, status: 'pending', error: null })
    return { became: 'synced', outcome, refusal: '' }
  }
  const refusal = message || 'Unable to record this inspection.'
  if (code === UNANSWERED) return { became: 'waiting', outcome: null, refusal: '' }
  await keep({ status: 'failed', error: refusal })
  return { became: 'failed', outcome: null, refusal }
}

/** What a backend refuses with that came back from a backup, and does not know the inspection. */
const LOST = 'LOST'

/** Sends what belongs to a recorded inspection. One file that fails holds up none of the others. */
async function sendFiles(queue: Queue, inspection: PendingInspection): Promise<Outcome> {
  const keep = keeping(queue, inspection)
  const recordAnew = async (): Promise<Outcome> => {
    await keep({ serverInspectionId: null, status: 'pending', error: null })
    return 'waiting'
  }
  for (const photo of inspection.photos) {
    await requireSession(queue.account)
    const { success, message, code } = await answerOf(
      inspectionService.uploadDefectPhoto({ ...sentWith(inspection), ...photo }),
      photo.file,
    )
    if (code === LOST) return recordAnew()
    const refusal = success || code === UNANSWERED ? undefined : message || 'Unable to send this photo.'
    await keep({
      photos: inspection.photos.flatMap((other) =>
        other !== photo ? other : success ? [] : { ...photo, refusal },
      ),
    })
  }
  const { id, signature } = inspection
  let refusal = inspection.photos.find((photo) => photo.refusal)?.refusal
  if (signature) {
    await requireSession(queue.account)
    const { success, message, code } = await answerOf(
      inspectionService.signInspection({ ...sentWith(inspection), id, signed: signature }),
      signature === 'REGISTERED' ? undefined : signature,
    )
    if (code === LOST) return recordAnew()
    if (success) await keep({ signature: null })
    else if (code !== UNANSWERED) refusal = message || 'Unable to send the signature.'
  }
  if (inspection.photos.length === 0 && !inspection.signature) {
    await forgetInspection(id, queue.database)
    return 'synced'
  }
  await keep({ status: refusal ? 'failed' : 'pending', error: refusal ?? null })
  return refusal ? 'failed' : 'waiting'
}

const sentWith = ({ organizationId, assetId, serverInspectionId }: PendingInspection) => ({
  organizationId,
  equipmentId: assetId,
  inspectionId: serverInspectionId!,
})
