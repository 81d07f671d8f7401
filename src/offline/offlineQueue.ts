import { withPatience } from '@/core/patience'
import { attachedFile, attachFile, type NewFile } from './attachFile'
import { openOfflineDatabase, type OfflineStores, type WaitingStore } from './queue/database'
import type {
  NewCalculation,
  NewEvidence,
  NewInspection,
  OfflineTask,
  PendingEvidence,
  PendingInspection,
  ServerTask,
} from './queue/records'
import { announceQueued } from './queue/queueChanges'
import { oneTabAtATime } from './queue/oneTabAtATime'
import { recordFilesIn, sendFilesOf, type SentFiles } from './queue/recordFiles'
import { SYNC } from './queue/syncOfflineQueue'
import { inspectionsIn } from './queue/syncPendingInspections'

export { subscribeToQueue } from './queue/queueChanges'
export type * from './queue/records'
export type { SentFiles } from './queue/recordFiles'
export { sendFinishedInspection } from './queue/sendFinishedInspection'
export { isSending, syncOfflineQueue, type SyncSummary } from './queue/syncOfflineQueue'

/** How much of the signed-in account's work this device holds. */
export interface PendingCounts {
  tasks: number
  calculations: number
  evidence: number
  inspections: number
  /** Files of records that are sent for the first time: part of the evidence, and nothing to speak of yet. */
  underWay: number
  /** Inspections and files of records of which the backend has not answered anything. */
  unheard: number
  /** Records and tasks that the backend refused. */
  failed: number
}

const nowWaiting = () => ({
  status: 'pending' as const,
  error: null,
  createdAt: new Date().toISOString(),
})

/** Browsers' own messages for a full disk are unclear or empty. */
function refuseToKeep(error: unknown): never {
  if (!(error instanceof DOMException)) throw error
  throw new Error('This device could not keep your work. Free some space on it and try again.')
}

async function write<Name extends WaitingStore>(store: Name, record: OfflineStores[Name]['value']) {
  const database = await openOfflineDatabase()
  const change = database.transaction(store, 'readwrite', { durability: 'strict' })
  await Promise.all([change.store.put(record), change.done])
}

/** Rejects when the device cannot store the record: the page has to tell the user. */
async function keep<Name extends WaitingStore>(store: Name, record: OfflineStores[Name]['value']) {
  await write(store, record).catch(refuseToKeep)
  announceQueued()
  // Ask the browser not to delete what is stored.
  void navigator.storage?.persist?.().catch(() => {})
}

export const queuePendingCalculation = (calculation: NewCalculation) =>
  keep('pendingCalculations', { ...calculation, id: crypto.randomUUID(), ...nowWaiting() })

export const queuePendingEvidence = (evidence: NewEvidence) =>
  keep('pendingEvidence', { ...evidence, id: crypto.randomUUID(), ...nowWaiting() })

/** On a good network each file takes less, and nobody hears that it waited here. */
const UNNOTICED_MS = 30_000

const underWay = new Set<string>()

export const isUnderWay = ({ id }: PendingEvidence) => underWay.has(id)

/** Sends a record's files by way of the queue, together with what waits for it already. */
export async function sendFiles(record: string, files: NewFile[]): Promise<SentFiles> {
  const sent: SentFiles = { synced: 0, refused: [] }
  for (const one of files) {
    const { id, organizationId, file } = one
    const attached = attachedFile(one)
    const fileName = file.name
    const evidence = {
      localTaskId: record,
      organizationId,
      file,
      fileName,
      fileKind: attached.fileKind,
      attached,
    }
    underWay.add(id)
    await write('pendingEvidence', { ...evidence, id, ...nowWaiting() }).catch(async () => {
      // A full phone keeps nothing, yet it may have a network.
      const { success, message: error } = await attachFile(file, attached)
      if (success) sent.synced++
      else sent.refused.push({ fileName, error })
    })
  }
  if (navigator.onLine) {
    // Whatever fails here, they wait on the device.
    const answer = await withPatience(
      sendFilesOf(record).catch(() => undefined),
      UNNOTICED_MS * Math.max(1, files.length),
    )
    const refused = answer?.refused ?? []
    sent.synced += answer?.synced ?? 0
    sent.refused.push(...refused)
    // Whoever has just chosen a file still has it. What waited here may be the only one.
    const chosen = refused.filter(({ id }) => files.some((one) => one.id === id))
    await Promise.all(chosen.map(({ id }) => forgetFile(id)))
  }
  for (const { id } of files) underWay.delete(id)
  announceQueued()
  return sent
}

/** The files that wait for a record, or for any. */
export const listRecordFiles = async (record?: string) =>
  recordFilesIn({ database: await openOfflineDatabase() }, record)

export async function forgetFile(id: string) {
  await (await openOfflineDatabase()).delete('pendingEvidence', id)
  announceQueued()
}

/** Stores an inspection until it can be sent. It keeps the capture id of an earlier attempt. */
export async function queuePendingInspection(inspection: NewInspection): Promise<PendingInspection> {
  const id = inspection.performer.clientCaptureId ?? crypto.randomUUID()
  const queued = {
    ...inspection,
    id,
    performer: { ...inspection.performer, clientCaptureId: id },
    photos: inspection.photos.map((photo) => ({ ...photo, id: crypto.randomUUID() })),
    serverInspectionId: null,
    ...nowWaiting(),
  }
  await keep('pendingInspections', queued)
  return queued
}

export const listPendingInspections = async () => inspectionsIn({ database: await openOfflineDatabase() })

/** Lets an inspection arrive without a photo that the backend does not take. Its files are sent by one at a time. */
export const leavePhotoOut = (inspectionId: string, photoId: string) =>
  oneTabAtATime(SYNC, async () => {
    const database = await openOfflineDatabase()
    const inspection = await database.get('pendingInspections', inspectionId)
    if (!inspection) return
    const photos = inspection.photos.filter(({ id }) => id !== photoId)
    await write('pendingInspections', { ...inspection, photos })
    announceQueued()
  })

export const listOfflineTasks = async () => (await openOfflineDatabase()).getAll('tasks')

export const getOfflineTask = async (id: string) => (await openOfflineDatabase()).get('tasks', id)

export const listPendingCalculationsForTask = async (localTaskId: string) =>
  (await openOfflineDatabase()).getAllFromIndex('pendingCalculations', 'localTaskId', localTaskId)

export const listPendingEvidenceForTask = async (localTaskId: string) =>
  (await openOfflineDatabase()).getAllFromIndex('pendingEvidence', 'localTaskId', localTaskId)

export const clearInspectionPacks = async () => (await openOfflineDatabase()).clear('inspectionPacks')

/** The copy of a task to store: none when the same copy is stored already, or when the task has changes to send. */
function copyOf(task: ServerTask, known: OfflineTask | undefined): OfflineTask[] {
  const fields = Object.keys(task) as (keyof ServerTask)[]
  const isKept =
    known && (known.syncStatus !== 'synced' || fields.every((name) => known[name] === task[name]))
  const unknown = { context: {}, hazards: [], controls: [] }
  return isKept
    ? []
    : [{ ...unknown, ...known, ...task, serverId: task.id, syncStatus: 'synced', syncError: null }]
}

/**
 * Keeps copies of tasks for reading them offline, all at once: thousands of separate changes would hold up whatever else
 * the store is asked. A device without room for them still shows the server's.
 */
export async function cacheServerTasks(tasks: ServerTask[]) {
  try {
    const { store, done } = (await openOfflineDatabase()).transaction('tasks', 'readwrite')
    const known = new Map((await store.getAll()).map((task) => [task.id, task]))
    const copies = tasks.flatMap((task) => copyOf(task, known.get(task.id)))
    await Promise.all([...copies.map((copy) => store.put(copy)), done])
  } catch {
    // Without a copy the task can still be read from the server.
  }
}

export const cacheServerTask = (task: ServerTask) => cacheServerTasks([task])

export async function getPendingCounts(): Promise<PendingCounts> {
  const database = await openOfflineDatabase()
  const [waitingTasks, refusedTasks, calculations, evidence, inspections] = await Promise.all([
    database.countFromIndex('tasks', 'syncStatus', 'pending_create'),
    database.countFromIndex('tasks', 'syncStatus', 'sync_failed'),
    database.getAll('pendingCalculations'),
    database.getAll('pendingEvidence'),
    database.getAll('pendingInspections'),
  ])
  const records = [...calculations, ...evidence, ...inspections]
  return {
    tasks: waitingTasks,
    calculations: calculations.length,
    evidence: evidence.length,
    inspections: inspections.length,
    underWay: evidence.filter(isUnderWay).length,
    unheard: [
      ...inspections.filter(({ serverInspectionId }) => !serverInspectionId),
      ...evidence.filter((file) => file.attached && !isUnderWay(file)),
    ].filter(({ status }) => status === 'pending').length,
    failed:
      refusedTasks + records.filter(({ id, status }) => status === 'failed' && !underWay.has(id)).length,
  }
}
