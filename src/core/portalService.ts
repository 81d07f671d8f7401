import { backendService } from './backendService'
import { ok } from './serviceResult'
import { storeEvidenceFile } from './storeEvidenceFile'

/** Who signs in for a contractor: these accounts see the contractor's portal and nothing else. */
export interface PortalIdentity {
  organizationId: string
  organizationName: string
  fullName: string
  contractorId: string
}

export interface InvitationOutcome {
  emailSent: boolean
  emailError: string | null
}

export type PortalSubmissionKind = 'DOCUMENT' | 'WORKER' | 'CREDENTIAL' | 'PREQUALIFICATION'
export type PortalSubmissionStatus = 'PENDING_REVIEW' | 'ACCEPTED' | 'REJECTED'

interface Submission {
  id: string
  createdAt: string
  kind: PortalSubmissionKind
  status: PortalSubmissionStatus
  reviewNote: string | null
}

/** What a contractor sent, as staff review it. */
export interface PortalSubmission extends Submission {
  /** As it was typed. */
  payload: Record<string, unknown>
  submittedBy: string | null
  /** Whose certificate it is. */
  workerName: string | null
  filePath: string | null
  reviewedBy: string | null
  reviewedAt: string | null
  /** What was suspended or revoked of this worker, or of one of this name, while somebody decides. */
  barred: {
    id: string
    status: 'SUSPENDED' | 'REVOKED'
    worker: string
    credential: string
    reason: string | null
  }[]
}

export interface PortalUser {
  id: string
  fullName: string
  email: string
  status: 'invited' | 'active' | 'disabled'
  invitationExpired: boolean
  activatedAt: string | null
}

export interface PortalAdminData {
  users: PortalUser[]
  submissions: PortalSubmission[]
}

type State = 'VALID' | 'EXPIRING' | 'EXPIRED' | 'WITHDRAWN'

/** All that a contractor's own people see of their company. */
export interface PortalOverview {
  /** Where it is restricted, only these types of work are open to it. */
  contractor: { name: string; status: string; restrictedPermitTypes: string[] }
  prequalification: {
    status: string
    validUntil: string | null
    /** Why it was rejected. */
    decisionNote: string | null
  } | null
  eligibilityIssues: { code: string; name: string | null; status: string | null; kind: string | null }[]
  outstandingActions: {
    code: string
    kind: string | null
    name: string | null
    credential: string | null
    expiresAt: string | null
  }[]
  documents: { kind: string; name: string; expiresAt: string | null; state: State }[]
  workers: {
    id: string
    fullName: string
    jobTitle: string | null
    workerCode: string | null
    credentials: { name: string; expiresAt: string | null; state: string }[]
  }[]
  prequalQuestions: { key: string; questionEn: string; questionAr: string }[]
  permits: {
    permitNumber: string
    permitType: string
    status: string
    area: string | null
    validFrom: string
    validTo: string
    ackRequired: boolean
    workers: { fullName: string; acknowledged: boolean }[]
  }[]
  submissions: (Submission & { summary: string | null })[]
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const inviting = backendService({
  unavailable: 'Invitation failed.',
  unconfirmed: 'Invitation failed.',
  dropsStage: true,
})

const LONGEST_NAME = 80

class PortalService {
  /** Null for staff, and for accounts that belong to nobody. */
  whoami() {
    return backend.call<PortalIdentity | null>('whoami_norva_site_safety_portal')
  }

  /** For contractors' own accounts: the backend knows whose company it is. */
  overview() {
    return backend.call<PortalOverview>('get_norva_site_safety_portal_overview')
  }

  /** Stores a file in the contractor's part of a record's folder, and answers its path. `id` names it, for `sendOnce`. */
  upload(prefix: string, file: File, id: string = crypto.randomUUID()) {
    const name = file.name.replace(/[^\w.-]+/g, '_').slice(-LONGEST_NAME)
    const path = `${prefix}/portal/${id}-${name}`
    return storeEvidenceFile(path, file, async () => ok(path))
  }

  submit(kind: PortalSubmissionKind, payload: object, filePath: string | null, id?: string) {
    return backend.act('submit_norva_site_safety_portal_item', {
      p_kind: kind,
      p_payload: payload,
      p_file_path: filePath,
      p_capture_id: id,
    })
  }

  /** For staff: a contractor's accounts, and what they sent. */
  adminData(contractorId: string) {
    return backend.call<PortalAdminData>('list_norva_site_safety_contractor_portal', {
      p_contractor_id: contractorId,
    })
  }

  setUserStatus(portalUserId: string, status: 'active' | 'disabled') {
    return backend.act('set_norva_site_safety_portal_user_status', {
      p_portal_user_id: portalUserId,
      p_status: status,
    })
  }

  /** A worker's certificate counts for the activity that the reviewer names. */
  review(
    submissionId: string,
    decision: 'ACCEPT' | 'REJECT',
    note: string | null,
    activityKey: string | null = null,
  ) {
    return backend.act('review_norva_site_safety_contractor_submission', {
      p_submission_id: submissionId,
      p_decision: decision,
      p_note: note,
      p_activity_key: activityKey,
    })
  }

  /** Gives somebody of a contractor an account for its portal. */
  invite(contractorId: string, email: string, fullName: string) {
    return inviting.invoke<InvitationOutcome, InvitationOutcome>(
      'invite-site-safety-user',
      { kind: 'contractor', contractorId, email, fullName },
      {
        gives: (outcome) => ({
          emailSent: Boolean(outcome?.emailSent),
          emailError: outcome?.emailError ?? null,
        }),
      },
    )
  }
}

export const portalService = new PortalService()
