/*
 * Carries the safety registers between the screens and the backend: observations, contractors'
 * prequalification, protective equipment, the committee, shift inspections and medical
 * examinations. Each method stands for one backend function and turns its arguments into that
 * function's parameters. The two signed writes, `issuePpe` and `recordShift`, deal with the
 * signature first and send the record from the callback that receives its path, with one id from
 * `sendOnce` running through both steps. The class holds no state, so the single instance at the
 * end can be shared.
 */
import { backendService, listOf, nothing } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import { signRecord, storeSignature, type Signature } from '@/core/storeSignature'
import type { CommitteeRegister, MedicalExam, PpeIssue, PpeIssueLine, ShiftInspection } from './fieldRecords'

export const PREQUALIFICATION_ANSWERS = ['YES', 'PARTIAL', 'NO'] as const
export type PrequalificationAnswer = (typeof PREQUALIFICATION_ANSWERS)[number]

/** By the question's key. */
export type PrequalificationAnswers = Record<string, PrequalificationAnswer>

/**
 * Both wordings come along, so a screen can switch language without asking the backend again.
 * `key` is what `PrequalificationAnswers` is indexed by.
 */
export interface PrequalificationQuestion {
  key: string
  questionEn: string
  questionAr: string
}

export interface Prequalification {
  id: string
  status: 'SUBMITTED' | 'APPROVED' | 'REJECTED'
  score: number
  maxScore: number
  validUntil: string | null
  decisionNote: string | null
}

export interface LinkedContractor {
  id: string
  workers: number
  equipment: number
  prequalification: Prequalification | null
}

export interface ContractorLinks {
  contractors: LinkedContractor[]
  questions: PrequalificationQuestion[]
}

export const OBSERVATION_TYPES = ['UNSAFE_ACT', 'UNSAFE_CONDITION', 'HAZARD', 'GOOD_PRACTICE'] as const
/**
 * The shift checklist in `fieldRecords` files its items under these codes, so removing one that it
 * uses, such as `TRAFFIC`, stops that table from compiling.
 */
export const OBSERVATION_CATEGORIES = [
  'PPE',
  'HOUSEKEEPING',
  'WORK_AT_HEIGHT',
  'LIFTING',
  'EXCAVATION',
  'ELECTRICAL',
  'FIRE',
  'TRAFFIC',
  'CHEMICALS',
  'TOOLS_EQUIPMENT',
  'SCAFFOLDING',
  'ENVIRONMENT',
  'OTHER',
] as const
export const OBSERVATION_SEVERITIES = ['LOW', 'MEDIUM', 'HIGH', 'CRITICAL'] as const

export interface Observation {
  id: string
  observationType: (typeof OBSERVATION_TYPES)[number]
  category: (typeof OBSERVATION_CATEGORIES)[number]
  severity: (typeof OBSERVATION_SEVERITIES)[number]
  description: string
  location: string | null
  immediateAction: string | null
  /** Whether whoever saw it stopped the work. */
  stopWork: boolean
  status: 'OPEN' | 'ACTION_RAISED' | 'CLOSED'
  createdAt: string
  projectId: string | null
  projectName: string | null
  siteName: string | null
  permitNumber: string | null
  contractorName: string | null
  reportedByName: string | null
  closureNote: string | null
  closedByName: string | null
  closedAt: string | null
  correctiveActionId: string | null
}

interface FollowUp {
  id: string
  action: 'RAISE_ACTION' | 'CLOSE' | 'REOPEN'
  note?: string
  assignedUserId?: string
  dueDate?: string
}

interface NewPpeIssue {
  organizationId: string
  workerId: string
  lines: PpeIssueLine[]
  /**
   * Required, and of a narrower type than the `Signature` that `recordShift` takes: the request
   * for equipment has no `useMySignature` to fall back on.
   */
  signature: Blob
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class HseRegistersService {
  listObservations() {
    // `listOf<Observation>` fixes the type without calling the function, which is handed over to
    // deal with the answer. The other lists here are read in the same way.
    return backend.call('list_norva_site_safety_observations', {}, { gives: listOf<Observation> })
  }

  /**
   * The keys of `fields` go to the backend as they are. The type does not check their names, so a
   * misspelt one is not noticed here.
   */
  reportObservation(fields: Record<string, string | boolean | null>) {
    return backend.callOnce<{ observationId: string }>('report_norva_site_safety_observation', {
      p_fields: fields,
    })
  }

  updateObservation({ id, action, note, assignedUserId, dueDate }: FollowUp) {
    // An empty user or date, as a blank form field gives, is sent as null. An empty note stays an
    // empty string, since `??` replaces only null and undefined.
    return backend.act('update_norva_site_safety_observation', {
      p_id: id,
      p_action: action,
      p_note: note ?? null,
      p_assigned_user_id: assignedUserId || null,
      p_due_date: dueDate || null,
    })
  }

  contractorLinks() {
    return backend.call<ContractorLinks>('get_norva_site_safety_contractor_links')
  }

  submitPrequalification(contractorId: string, answers: PrequalificationAnswers) {
    // Sends bare answers by question key, such as `{ first: 'YES', second: 'PARTIAL' }`. No score
    // is worked out here; it is read later from `Prequalification`, together with its maximum.
    return backend.callOnce('submit_norva_site_safety_prequalification', {
      p_contractor_id: contractorId,
      p_answers: answers,
    })
  }

  decidePrequalification(id: string, decision: 'APPROVED' | 'REJECTED', note: string | null = null) {
    // No end date can be chosen through this method: `p_valid_until` goes out as null for an
    // approval and a rejection alike.
    return backend.call('decide_norva_site_safety_prequalification', {
      p_id: id,
      p_decision: decision,
      p_note: note,
      p_valid_until: null,
    })
  }

  listPpe() {
    return backend.call('list_norva_site_safety_ppe_issues', {}, { gives: listOf<PpeIssue> })
  }

  /** Gives a worker items, who signs for all of them. */
  issuePpe(issue: NewPpeIssue) {
    const { organizationId, workerId, lines, signature } = issue
    // The request needs the path of the stored signature, so it is made inside the callback. All
    // lines go in that one request, which is how a single signature covers them, and
    // `p_capture_id` carries the same id that the signature was stored with.
    return sendOnce('protective equipment', issue, (id) =>
      storeSignature(
        organizationId,
        'PPE_ISSUE',
        workerId,
        signature,
        (path) =>
          backend.call('issue_norva_site_safety_ppe', {
            p_worker_id: workerId,
            p_items: lines,
            p_signature_path: path,
            p_capture_id: id,
          }),
        id,
      ),
    )
  }

  returnPpe(issueId: string) {
    // Takes back an issue as a whole: no quantity is sent, so with an issue of 3 there is no way
    // to say that only 1 came back.
    return backend.act('return_norva_site_safety_ppe', { p_issue_id: issueId })
  }

  getCommittee() {
    return backend.call<CommitteeRegister>('get_norva_site_safety_committee')
  }

  /** Changes only the given fields; without an id it adds a member. */
  saveCommitteeMember(id: string | null, fields: Record<string, unknown>) {
    return backend.callOnce(
      'save_norva_site_safety_committee_member',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  recordMeeting(fields: Record<string, unknown>) {
    return backend.callOnce('record_norva_site_safety_committee_meeting', { p_fields: fields })
  }

  listShifts() {
    return backend.call('list_norva_site_safety_shift_inspections', {}, { gives: listOf<ShiftInspection> })
  }

  /** The inspection has no id of its own yet when its signature is stored. */
  recordShift(organizationId: string, fields: Record<string, unknown>, signature: Signature) {
    // The id from `sendOnce` takes the place of the record's own: the signature is filed under it,
    // and the inspection carries it as `clientCaptureId`. That key and `useMySignature` come after
    // `...fields`, so they win over entries of the same name. `useMySignature` is true exactly
    // when the callback gets no path.
    return sendOnce('shift inspection', [fields, signature], (id) =>
      signRecord(
        organizationId,
        'SHIFT_INSPECTION',
        id,
        signature,
        (path) =>
          backend.call('record_norva_site_safety_shift_inspection', {
            p_fields: { ...fields, clientCaptureId: id, useMySignature: !path },
            p_signature_path: path,
          }),
        id,
      ),
    )
  }

  /** Whoever has to be examined again first, then the newest. */
  listMedicalExams() {
    return backend.call('list_norva_site_safety_medical_exams', {}, { gives: listOf<MedicalExam> })
  }

  recordMedicalExam(workerId: string, fields: Record<string, string | null>) {
    // The worker goes beside the fields and not among them, so a `workerId` inside `fields` would
    // not replace the one given here.
    return backend.callOnce('record_norva_site_safety_medical_exam', {
      p_worker_id: workerId,
      p_fields: fields,
    })
  }
}

export const hseRegistersService = new HseRegistersService()
