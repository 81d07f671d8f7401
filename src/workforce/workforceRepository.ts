/*
 * Carries the requests for workers, credentials, requirements, trainings and toolbox talks to the
 * backend. Most methods name a database function and pass its parameters; talks are read from
 * their table and converted row by row. Records that may bring a file share one path: an id is
 * fixed for the sending, the file is stored under it, and only then is the record added with the
 * file's path. The class keeps no state, and one instance is exported for everybody.
 */
import { backendService, listOf } from '@/core/backendService'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { sendOnce } from '@/core/sendOnce'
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

/**
 * Caps listTalks only; listAllTalks goes without it.
 */
const LATEST_TALKS = 200

/**
 * Shared by both ways of reading talks, so that columns and order agree. The second order sorts
 * the attendance within a talk, not the talks.
 */
const talksIn = (client: Client) =>
  client
    .from('safety_toolbox_talks')
    .select(TALK_COLUMNS)
    .order('conducted_at', { ascending: false })
    .order('recorded_at', { referencedTable: 'attendance' })

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

interface SentFile {
  folder: string[]
  file: Blob | null
  name: string
}

/** Adds a record once, however often it is sent: stores its file first, when there is one, and hands the path on. */
const addWithFile = <T>(
  kind: string,
  content: object,
  { folder, file, name }: SentFile,
  record: (path: string | null, clientCaptureId: string) => Promise<ServiceResult<T>>,
) =>
  sendOnce(kind, content, (id) => {
    // Without a file nothing is stored, and the record gets null as its path but still the id.
    if (!file) return record(null, id)
    // A folder of 'org', 'WORKER' and 'w7' with id 'c3' and name 'scan.pdf' gives
    // 'org/WORKER/w7/c3-scan.pdf'. The id keeps two files of the same name apart.
    const path = [...folder, `${id}-${name}`].join('/')
    // The record is handed over as a callback and not called here, so that storing comes first and
    // the record can point to its file.
    return storeEvidenceFile(path, file, () => record(path, id))
  })

/**
 * Credentials and trainings put their files into the same folder of the worker. When there is no
 * file, the name made here goes unused, because addWithFile turns off before it builds a path.
 */
const fileOf = ({ organizationId, workerId, file }: WorkerFile) => ({
  folder: [organizationId, 'WORKER', workerId],
  file,
  name: sanitizeFileName(file?.name ?? ''),
})

/** Workers, what they are competent for, and the toolbox talks that they heard. */
class WorkforceRepository {
  listWorkers() {
    return backend.call('list_norva_site_safety_workers', {}, { gives: listOf<Worker> })
  }

  /** Changes only the given fields; without an id it adds a worker. */
  saveWorker(workerId: string | null, fields: object) {
    // The id decides between the two cases, so a caller that changes a worker must not pass null,
    // or it would add another.
    return backend.callOnce('save_norva_site_safety_worker', { p_worker_id: workerId, p_fields: fields })
  }

  addCredential(credential: WorkerFile) {
    // The whole credential, file included, is the content that sendOnce gets along with the kind.
    // The id goes in after the typed fields, so that none of them can replace it.
    return addWithFile('credential', credential, fileOf(credential), (path, clientCaptureId) =>
      backend.act('add_norva_site_safety_worker_credential', {
        p_worker_id: credential.workerId,
        p_fields: { ...credential.fields, clientCaptureId },
        p_file_path: path,
      }),
    )
  }

  withdrawCredential(credentialId: string, reason: string) {
    return backend.act('withdraw_norva_site_safety_worker_credential', {
      p_credential_id: credentialId,
      p_reason: reason,
    })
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

  saveRequirement(id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_competency_requirement', { p_id: id, p_fields: fields })
  }

  listTrainings(workerId: string) {
    return backend.call(
      'list_norva_site_safety_training_records',
      { p_worker_id: workerId },
      { gives: listOf<TrainingRecord> },
    )
  }

  recordTraining(training: WorkerFile) {
    // Takes the same path as a credential, under a kind of its own, so the two are told apart when
    // they are sent.
    return addWithFile('training', training, fileOf(training), (path, clientCaptureId) =>
      backend.call('record_norva_site_safety_training', {
        p_worker_id: training.workerId,
        p_fields: { ...training.fields, clientCaptureId },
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
    // Takes the first 200 in the order that talksIn sets, which leaves out the oldest when there
    // are more.
    return backend.ask<TalkRow[], ToolboxTalk[]>((client) => talksIn(client).limit(LATEST_TALKS), {
      gives: (talks) => talks.map(toTalk),
    })
  }

  async listAllTalks(): Promise<ServiceResult<ToolboxTalk[]>> {
    // Passes the query itself on, without a limit. A failure is returned as it came; only a
    // success has rows to convert.
    const talks = await backend.list<TalkRow>(talksIn)
    return talks.success ? ok(talks.data.map(toTalk)) : talks
  }

  createTalk(fields: NewTalk) {
    // The talk's id comes back because adding attendance or names and closing the talk all ask for
    // it.
    return backend.callOnce<{ talkId: string }>('create_norva_site_safety_toolbox_talk', { p_fields: fields })
  }

  addAttendance(attendance: NewAttendance) {
    const { organizationId, talkId, signature = null } = attendance
    // Missing details become null, so that each field is present in what is sent; undefined ones
    // would be lost in JSON.
    const { workerId = null, attendeeName = null, employerName = null, qrToken = null } = attendance
    const file = { folder: [organizationId, 'TOOLBOX_TALK', talkId], file: signature, name: 'signature.png' }
    // The method follows the card's token alone: with one it is 'QR', even if there is a signature
    // too, and otherwise 'SIGNATURE'. The signature's path comes from the stored file and is null
    // without one.
    return addWithFile('attendance', attendance, file, (signaturePath, clientCaptureId) =>
      backend.call<{ workerName: string }>('add_norva_site_safety_toolbox_attendance', {
        p_talk_id: talkId,
        p_fields: {
          workerId,
          attendeeName,
          employerName,
          qrToken,
          method: qrToken ? 'QR' : 'SIGNATURE',
          signaturePath,
          clientCaptureId,
        },
      }),
    )
  }

  addNames(talkId: string, names: NamedAttendee[]) {
    return backend.call('add_norva_site_safety_toolbox_names', { p_talk_id: talkId, p_names: names })
  }

  removeAttendance(talkId: string, attendanceId: string) {
    return backend.act('remove_norva_site_safety_toolbox_attendance', {
      p_talk_id: talkId,
      p_attendance_id: attendanceId,
    })
  }

  closeTalk(talkId: string) {
    return backend.act('close_norva_site_safety_toolbox_talk', { p_talk_id: talkId })
  }
}

export const workforceRepository = new WorkforceRepository()
