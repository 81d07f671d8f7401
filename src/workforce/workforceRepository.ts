import { backendService, listOf, nothing } from '@/core/backendService'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import type { Client } from '@/core/typedTables'
import { attachmentsRepository, sanitizeFileName } from '@/organisation/attachmentsRepository'
import { TALK_COLUMNS, toTalk, type TalkRow, type ToolboxTalk } from './toolboxRecords'
import type { CompetencyRequirement, TrainingRecord, Worker } from './workerRecords'

/** What is sent of a record: texts as they were typed, nothing chosen as null. */
type Fields = Record<string, string | boolean | null>

interface WorkerFile {
  organizationId: string
  workerId: string
  fields: Fields
  file: File | null
}

interface NewTalk {
  topic: string
  notes: string
  projectId: string | null
  activityKeys: string[]
  conductedAt: string
}

export interface NamedAttendee {
  name: string
  employer?: string
}

export interface NewAttendance {
  organizationId: string
  talkId: string
  workerId?: string | null
  attendeeName?: string
  employerName?: string
  /** That of the worker's card, which then decides who it is. */
  qrToken?: string
  signature?: Blob | null
}

const LATEST_TALKS = 200

const talksIn = (client: Client) =>
  client
    .from('safety_toolbox_talks')
    .select(TALK_COLUMNS)
    .order('conducted_at', { ascending: false })
    .order('recorded_at', { referencedTable: 'attendance' })

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** Stores a file first, when there is one, and hands its path on. */
const withFile = <T>(
  folder: string[],
  file: Blob | null,
  name: string,
  record: (path: string | null) => Promise<ServiceResult<T>>,
) => {
  if (!file) return record(null)
  const path = [...folder, `${crypto.randomUUID()}-${name}`].join('/')
  return storeEvidenceFile(path, file, () => record(path))
}

const withWorkerFile = <T>(
  { organizationId, workerId, file }: WorkerFile,
  record: (path: string | null) => Promise<ServiceResult<T>>,
) => withFile([organizationId, 'WORKER', workerId], file, sanitizeFileName(file?.name ?? ''), record)

/** Workers, what they are competent for, and the toolbox talks that they heard. */
class WorkforceRepository {
  listWorkers() {
    return backend.call('list_norva_site_safety_workers', {}, { gives: listOf<Worker> })
  }

  /** Changes only the given fields; without an id it adds a worker. */
  saveWorker(workerId: string | null, fields: Fields) {
    return backend.call('save_norva_site_safety_worker', { p_worker_id: workerId, p_fields: fields })
  }

  addCredential(credential: WorkerFile) {
    return withWorkerFile(credential, (path) =>
      backend.call(
        'add_norva_site_safety_worker_credential',
        { p_worker_id: credential.workerId, p_fields: credential.fields, p_file_path: path },
        { gives: nothing },
      ),
    )
  }

  withdrawCredential(credentialId: string, reason: string) {
    return backend.call(
      'withdraw_norva_site_safety_worker_credential',
      { p_credential_id: credentialId, p_reason: reason },
      { gives: nothing },
    )
  }

  setCredentialStatus(credentialId: string, action: 'SUSPEND' | 'REINSTATE' | 'REVOKE', reason: string) {
    return backend.call('set_norva_site_safety_credential_status', {
      p_credential_id: credentialId,
      p_action: action,
      p_reason: reason,
    })
  }

  listRequirements() {
    return backend.call(
      'list_norva_site_safety_competency_requirements',
      {},
      { gives: listOf<CompetencyRequirement> },
    )
  }

  saveRequirement(id: string | null, fields: Fields) {
    return backend.call('save_norva_site_safety_competency_requirement', { p_id: id, p_fields: fields })
  }

  listTrainings(workerId: string) {
    return backend.call(
      'list_norva_site_safety_training_records',
      { p_worker_id: workerId },
      { gives: listOf<TrainingRecord> },
    )
  }

  recordTraining(training: WorkerFile) {
    return withWorkerFile(training, (path) =>
      backend.call('record_norva_site_safety_training', {
        p_worker_id: training.workerId,
        p_fields: training.fields,
        p_file_path: path,
      }),
    )
  }

  /** The address under which a stored file opens for a short while. */
  fileUrl(path: string) {
    return attachmentsRepository.openUrl(path, 'DOCUMENT')
  }

  /** The newest first. */
  listTalks() {
    return backend.ask<TalkRow[], ToolboxTalk[]>((client) => talksIn(client).limit(LATEST_TALKS), {
      gives: (talks) => talks.map(toTalk),
    })
  }

  async listAllTalks(): Promise<ServiceResult<ToolboxTalk[]>> {
    const talks = await backend.list<TalkRow>(talksIn)
    return talks.success ? ok(talks.data.map(toTalk)) : talks
  }

  createTalk(fields: NewTalk) {
    return backend.call<{ talkId: string }>('create_norva_site_safety_toolbox_talk', { p_fields: fields })
  }

  addAttendance({ organizationId, talkId, signature = null, ...attendee }: NewAttendance) {
    const { workerId = null, attendeeName = null, employerName = null, qrToken = null } = attendee
    return withFile([organizationId, 'TOOLBOX_TALK', talkId], signature, 'signature.png', (signaturePath) =>
      backend.call<{ workerName: string }>('add_norva_site_safety_toolbox_attendance', {
        p_talk_id: talkId,
        p_fields: {
          workerId,
          attendeeName,
          employerName,
          qrToken,
          method: qrToken ? 'QR' : 'SIGNATURE',
          signaturePath,
        },
      }),
    )
  }

  addNames(talkId: string, names: NamedAttendee[]) {
    return backend.call('add_norva_site_safety_toolbox_names', { p_talk_id: talkId, p_names: names })
  }

  closeTalk(talkId: string) {
    return backend.call('close_norva_site_safety_toolbox_talk', { p_talk_id: talkId }, { gives: nothing })
  }
}

export const workforceRepository = new WorkforceRepository()
