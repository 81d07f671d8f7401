/*
 * Defines the data of the privacy page and the service that reads and changes it through named
 * backend procedures. One call fetches the whole snapshot, and each of the other methods sends a
 * single change and returns the backend's result for the caller to judge. The service keeps no
 * copy of the snapshot, so a caller has to fetch it again to see what a change did. The gate's
 * flags and the decision types are derived from the constant lists, which the cards also use to
 * draw their lines and choices.
 */
import { backendService } from '@/core/backendService'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'

/**
 * The order here is the order of the lines on the gate card. PrivacyGate takes its flags from this
 * list, so a new entry also needs a flag from the backend; without one the item shows as not
 * passed.
 */
export const PRIVACY_GATE_ITEMS = [
  'tenantIsolation',
  'accessControl',
  'classification',
  'sensitiveProtection',
  'auditability',
  'dataSubjectRequests',
  'retention',
  'externalProviderControls',
  'crossBorderPolicy',
  'breachReadiness',
  'dpoNamed',
] as const
/**
 * The part before the colon is a kind of service and the part after it the receiver.
 * destinationLabel splits the code there and looks up a text for each part, so a new code needs
 * both.
 */
export const TRANSFER_DESTINATIONS = [
  'AI:GOOGLE',
  'AI:OPENAI',
  'AI:ANTHROPIC',
  'AI:OPENROUTER',
  'AI:GROQ',
  'AI:CLOUDFLARE',
  'TRANSLATION:MYMEMORY',
  'EMAIL:PROVIDER',
] as const
/**
 * '*' is not listed, as it is no category: the transfers card puts it in front of these as the
 * choice for all data.
 */
export const TRANSFER_DATA_CATEGORIES = [
  'RECORD_TEXT',
  'TASK_TEXT',
  'METHOD_STATEMENT',
  'CONTRACTOR_DOCUMENT',
  'USER_QUESTION',
  'ASSISTANT_WORK_CONTEXT',
  'CONTACT',
] as const
export const TRANSFER_DECISIONS = ['ALLOW', 'WARNING', 'BLOCK', 'ESCALATE'] as const
export const REQUEST_DECISIONS = ['FULFILLED', 'PARTIAL', 'REFUSED'] as const
export const BREACH_DECISIONS = ['PENDING', 'NOTIFY', 'NOT_REQUIRED'] as const

type TransferDecision = (typeof TRANSFER_DECISIONS)[number]

export interface PrivacySettings {
  dpoUserId: string | null
  dpoName: string | null
  dpoContact: string | null
  dpoScope: string | null
  dpoEffectiveFrom: string | null
  dpoEffectiveTo: string | null
  breachNotificationHours: number | null
  breachNotificationBasis: string | null
  dsrResponseDays: number | null
  crossTenantLearning: boolean
  evidenceRetentionDays: number | null
}

/**
 * One flag for each gate item, plus two lists that give the names behind a warning. An empty list
 * means that the card shows no warning.
 */
export type PrivacyGate = Record<(typeof PRIVACY_GATE_ITEMS)[number], boolean> & {
  destinationsWithoutPolicy: string[]
  anonWritableTables: string[]
}

/** Named as the table names its columns. */
export interface ProcessingActivity {
  id: string
  name_ar: string
  name_en: string
  purpose_ar: string
  purpose_en: string | null
  data_categories: string[] | null
  data_subjects: string | null
  lawful_basis: string
  recipients: string | null
  cross_border: boolean
  destination: string | null
  transfer_basis: string | null
  retention: string
  rights_mechanism: string | null
  complaint_route: string | null
  active: boolean
}

export interface TransferPolicy {
  destination: string
  /** '*' for all data. */
  dataCategory: string
  decision: TransferDecision
  basis: string
}

export interface DataSubjectRequestCase {
  id: string
  type: 'ACCESS' | 'DELETION' | 'CORRECTION' | 'OBJECTION'
  subject: string
  createdAt: string
  /**
   * Null is a valid state, for which the card says that there is no period instead of showing a
   * moment.
   */
  dueAt: string | null
  /**
   * Null while the request is open, which is what keeps its decision form on the card.
   */
  decision: (typeof REQUEST_DECISIONS)[number] | null
  decisionBasis: string | null
  /** What has to be kept about the person, as counts by kind. */
  retentionConflict: Record<string, number> | null
  /**
   * Null as long as no worker is linked. A DELETION can then be decided, but offers no
   * anonymising.
   */
  workerId: string | null
}

export interface LegalHold {
  id: string
  subjectType: 'WORKER' | 'INCIDENT' | 'PERMIT' | 'CONTRACTOR'
  subjectId: string
  label: string
  reason: string
  placedAt: string
}

export interface PersonalDataBreach {
  id: string
  title: string
  discoveredAt: string | null
  detectedAt: string
  deadline: string | null
  notifiedAt: string | null
  decision: (typeof BREACH_DECISIONS)[number] | null
  decisionBasis: string | null
  affectedSubjects: number | null
  evidence: string | null
  assessment: string | null
}

export interface PrivacySnapshot {
  organization: string
  settings: PrivacySettings
  gate: PrivacyGate
  activities: ProcessingActivity[]
  policies: TransferPolicy[]
  transfers: {
    destination: string
    dataCategory: string
    decision: TransferDecision
    count: number
    last: string
  }[]
  requests: DataSubjectRequestCase[]
  holds: LegalHold[]
  /**
   * Null is not the same as 0: the holds card answers null with its text for no retention and any
   * number with a count.
   */
  retentionReview: number | null
  breaches: PersonalDataBreach[]
  classification: {
    total: number
    personal: number
    sensitive: number
    seeded: number
    unclassified: string[]
  }
  sensitiveAccess: { at: string; user: string; kind: string; purpose: string; note: string | null }[]
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class PrivacyService {
  snapshot() {
    return backend.call<PrivacySnapshot>('get_norva_site_safety_privacy_governance')
  }

  saveSettings(fields: object) {
    return backend.act('set_norva_site_safety_privacy_governance', { p_fields: fields })
  }

  /**
   * The id may be null here, whereas saveBreach needs the id of an existing breach.
   */
  saveActivity(id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_processing_activity', { p_id: id, p_fields: fields })
  }

  /**
   * Takes plain strings, as form fields hold them, so the compiler does not check the codes. That
   * also admits 'REMOVE', which is no TransferDecision but the command with which the transfers
   * card takes a policy away.
   */
  setPolicy(policy: Record<'destination' | 'category' | 'decision' | 'basis', string>) {
    return backend.call('save_norva_site_safety_transfer_policy', {
      p_destination: policy.destination,
      p_category: policy.category,
      p_decision: policy.decision,
      p_basis: policy.basis,
    })
  }

  linkWorker(requestId: string, workerId: string | null) {
    return backend.call('link_norva_site_safety_dsr_worker', { p_id: requestId, p_worker_id: workerId })
  }

  /**
   * Records the decision first and removes stored files afterwards, because the backend's answer
   * is what names them. If the decision fails, no file is touched. The caller gets the result of
   * the decision itself, and gets it only once the removal has ended.
   */
  async decide(requestId: string, decision: string, basis: string, anonymize: boolean) {
    const decided = await backend.call<{ removedFiles: string[] }>(
      'decide_norva_site_safety_data_subject_request',
      { p_id: requestId, p_decision: decision, p_basis: basis, p_anonymize: anonymize },
    )
    if (decided.success) await attachmentsRepository.removeStored(decided.data.removedFiles)
    return decided
  }

  /**
   * Holds are placed on workers only, although a hold that is read may also concern an incident, a
   * permit or a contractor.
   */
  placeHold(workerId: string, reason: string) {
    return backend.call('set_norva_site_safety_legal_hold', {
      p_subject_type: 'WORKER',
      p_subject_id: workerId,
      p_action: 'PLACE',
      p_reason: reason,
    })
  }

  /**
   * The backend is told the subject of the hold, not the hold's own id. Placing and releasing use
   * the same procedure and differ in p_action, and the release note travels as p_reason.
   */
  releaseHold({ subjectType, subjectId }: LegalHold, note: string) {
    return backend.call('set_norva_site_safety_legal_hold', {
      p_subject_type: subjectType,
      p_subject_id: subjectId,
      p_action: 'RELEASE',
      p_reason: note,
    })
  }

  saveBreach(id: string, fields: object) {
    return backend.call('set_norva_site_safety_breach_fields', { p_id: id, p_fields: fields })
  }
}

export const privacyService = new PrivacyService()
