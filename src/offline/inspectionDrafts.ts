import { openOfflineDatabase, type OfflineDatabase } from './queue/database'
import type { InspectionDraft } from './queue/records'

export type { InspectionDraft } from './queue/records'

/** By the checklist's items. */
export type DraftPhotos = Record<string, File[]>

const itemsOf = (draft: string) => IDBKeyRange.bound([draft], [draft, []])

/** The inspection of this asset that was begun last and not finished: what waits in the queue is finished. */
async function latestDraft(database: OfflineDatabase, assetId: string) {
  const drafts = await database.getAllFromIndex('inspectionDrafts', 'assetId', assetId)
  const queued = new Set(await database.getAllKeys('pendingInspections'))
  return drafts
    .filter(({ id }) => !queued.has(id))
    .toSorted((one, other) => other.startedAt.localeCompare(one.startedAt))[0]
}

export const findInspectionDraft = async (assetId: string) =>
  latestDraft(await openOfflineDatabase(), assetId)

/**
 * Takes up what was begun, under an id of its own: another tab that still has it open then sends an inspection of its own,
 * and nothing that either of them found is taken for a repetition.
 */
export async function resumeInspection(
  assetId: string,
): Promise<(InspectionDraft & { photos: DraftPhotos }) | null> {
  const database = await openOfflineDatabase()
  const found = await latestDraft(database, assetId)
  if (!found) return null
  const draft = { ...found, id: crypto.randomUUID() }
  const change = database.transaction(['inspectionDrafts', 'draftPhotos'], 'readwrite')
  const drafts = change.objectStore('inspectionDrafts')
  const files = change.objectStore('draftPhotos')
  const photos: DraftPhotos = {}
  for (const key of await files.getAllKeys(itemsOf(found.id))) {
    photos[key[1]] = (await files.get(key))!
    void files.put(photos[key[1]]!, [draft.id, key[1]])
  }
  void files.delete(itemsOf(found.id))
  void drafts.delete(found.id)
  void drafts.put(draft)
  await change.done
  return { ...draft, photos }
}

export const keepInspectionDraft = async (draft: InspectionDraft) =>
  (await openOfflineDatabase()).put('inspectionDrafts', draft)

export const keepDraftPhotos = async (draft: string, item: string, photos: File[]) =>
  (await openOfflineDatabase()).put('draftPhotos', photos, [draft, item])

/** Forgets an inspection, wherever it stands: it was sent, or thrown away. */
export async function forgetInspection(id: string, database?: OfflineDatabase) {
  const change = (database ?? (await openOfflineDatabase())).transaction(
    ['pendingInspections', 'inspectionDrafts', 'draftPhotos'],
    'readwrite',
  )
  await Promise.all([
    change.objectStore('pendingInspections').delete(id),
    change.objectStore('inspectionDrafts').delete(id),
    change.objectStore('draftPhotos').delete(itemsOf(id)),
    change.done,
  ])
}

/** Takes a refused inspection out of the queue, so that its inspector can correct it. */
export async function correctInspection(id: string) {
  const database = await openOfflineDatabase()
  if (await database.get('inspectionDrafts', id)) await database.delete('pendingInspections', id)
}
