/*
 * Stores, lists and links to the files of a task. `hasToWait` picks the path: offline, or for a
 * task that only this device has, a new file is queued and the list comes from the queue alone.
 * Otherwise the file is recorded through the backend, and the list joins queued files with stored
 * ones.
 */
import {
  listPendingEvidenceForTask,
  queuePendingEvidence,
  type PendingEvidence,
} from '@/offline/offlineQueue'
import { recordTaskEvidence } from '@/offline/recordTaskEvidence'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type { TaskEvidence } from './records'
import { evidence } from './services'
import { whatDeviceHolds } from './whatDeviceHolds'
import { hasToWait } from './whereabouts'

const BUCKET = 'task-evidence'
/**
 * A link works for 300 seconds, five minutes, and then has to be asked for again.
 */
const LINK_SECONDS = 300

/**
 * The aliases are the field names of `StoredFile`, so rows need no conversion. The organisation's
 * list builds its columns on this string too.
 */
export const FILE_COLUMNS = 'id, fileUrl:file_url, fileKind:file_kind, capturedAt:captured_at'

type Recorded = ServiceResult<{ evidenceId: string | null }>

/** Stores a file and registers it on the task, or keeps it on this device until that can be done. */
export const uploadTaskEvidence = (taskId: string, organizationId: string, file: File, fileKind: string) =>
  evidence.attempt(async (): Promise<Recorded> => {
    const upload = { localTaskId: taskId, organizationId, file, fileName: file.name, fileKind }
    if (!hasToWait(taskId)) return recordTaskEvidence(evidence, { ...upload, id: crypto.randomUUID() })
    await queuePendingEvidence(upload)
    // The null id tells the caller that the file is queued and not yet registered.
    return ok({ evidenceId: null })
  })

export const getEvidenceSignedUrl = (path: string) =>
  evidence.attempt(async (client) => {
    const { data, error } = await client.storage.from(BUCKET).createSignedUrl(path, LINK_SECONDS)
    // An answer with neither a link nor an error message still fails, with the general text.
    return data?.signedUrl
      ? ok(data.signedUrl)
      : fail(error?.message || 'Unable to generate a link for this file.')
  })

const toWaitingFile = ({ id, fileName, fileKind, createdAt, status }: PendingEvidence): TaskEvidence => ({
  id,
  fileUrl: fileName,
  fileKind,
  capturedAt: createdAt,
  pending: status === 'pending',
  failed: status === 'failed',
})

/** Files that wait on this device come first, then the stored ones, newest first. */
export const getTaskEvidence = (taskId: string) =>
  evidence.attempt<TaskEvidence[]>(async () => {
    const waiting = listPendingEvidenceForTask(taskId)
    // Here the queue is the whole answer, so a failure to read it must show. Beside the server's
    // files it is only an addition, and `whatDeviceHolds` turns a failure or a long silence into
    // an empty list.
    if (hasToWait(taskId)) return ok((await waiting).map(toWaitingFile))
    const queued = (await whatDeviceHolds(waiting)).map(toWaitingFile)
    const stored = await evidence.ask<TaskEvidence[]>((client) =>
      client
        .from('safety_evidence')
        .select(FILE_COLUMNS)
        .eq('entity_type', 'TASK')
        .eq('entity_id', taskId)
        .order('captured_at', { ascending: false }),
    )
    return stored.success ? ok([...queued, ...stored.data]) : stored
  })
