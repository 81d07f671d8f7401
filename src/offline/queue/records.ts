import type { Signature } from '@/core/storeSignature'
import type { Attached } from '../attachFile'
import type { InspectionAnswer, InspectionPerformer } from '../inspectionService'

/** A task as this device knows it: a copy of the server's, or one that the server does not have yet. */
export interface OfflineTask {
  /** The server's id; of a task that exists on this device only, one that begins with "local-". */
  id: string
  serverId?: string
  title: string
  description: string | null
  status: string
  activityKey: string
  countryCode: string
  createdAt: string
  /** What the activity's form asked, by its fields' keys. */
  context: Record<string, unknown>
  hazards: OfflineHazard[]
  controls: OfflineControl[]
  /** A refused task ('sync_failed') is not sent again. */
  syncStatus: 'pending_create' | 'sync_failed' | 'synced'
  syncError: string | null
}

interface OfflineHazard {
  id: string
  code: string
  title: string
  description: string | null
}

interface OfflineControl extends OfflineHazard {
  hazardId: string
}

/** A task as the server lists it. */
export type ServerTask = Pick<
  OfflineTask,
  'id' | 'title' | 'description' | 'status' | 'activityKey' | 'countryCode' | 'createdAt'
>

/** What every record carries while it waits. */
interface Waiting {
  id: string
  status: 'pending' | 'failed'
  /** Why the last attempt failed. */
  error: string | null
  /** When it was queued. */
  createdAt: string
}

export interface NewCalculation {
  /** The task's id, also when the server has the task. */
  localTaskId: string
  calculatorKey: string
  calculatorVersion: string
  inputs: object
  outputs: object
}

export interface NewEvidence {
  /** The id of the task, or of the record among whose files it will be listed. */
  localTaskId: string
  organizationId: string
  file: Blob
  fileName: string
  fileKind: string
  /** None for a task's own evidence. */
  attached?: Attached
}

export interface DefectPhoto {
  templateItemId: string
  file: Blob
  fileName: string
}

export interface NewInspection {
  organizationId: string
  assetId: string
  assetName: string
  templateId: string
  answers: InspectionAnswer[]
  notes: string
  performer: InspectionPerformer
  nextDueAt: string | null
  photos: DefectPhoto[]
  signature?: Signature | null
  /** By one of its defects: nobody else knows yet. */
  forbidsUse?: boolean
}

/** A photo that is still to send. */
export interface WaitingPhoto extends DefectPhoto {
  /** Names the stored file. */
  id: string
  /** Why the backend did not take it. */
  refusal?: string
}

export type PendingCalculation = NewCalculation & Waiting
export type PendingEvidence = NewEvidence & Waiting
export type RecordFile = PendingEvidence & { attached: Attached }

export interface PendingInspection extends NewInspection, Waiting {
  photos: WaitingPhoto[]
  /** Known from the moment that the server has recorded the inspection. */
  serverInspectionId: string | null
}

/** An inspection that somebody has begun on this device. It goes into the queue under the same id. */
export interface InspectionDraft {
  id: string
  assetId: string
  startedAt: string
  /** What its form holds, but for the photographs. */
  entered: object
}

/** What it takes to inspect an asset, read while there was a network. */
export interface ChecklistCopy {
  /** The asset's. */
  id: string
  readAt: number
  checklist: object
}
