import { backendService, listOf, nothing } from '@/core/backendService'
import {
  type IsolationPlan,
  type Permit,
  type PermitAction,
  type PermitCandidate,
  type PermitCheck,
  type PermitCondition,
  type PermitDetails,
  type PermitLine,
  type PermitRole,
  type PermitWarning,
  type SignoffRole,
  withCards,
} from './permitRecords'
import type { PermitType } from '@/work/permitTypes'

export interface GasTestInput {
  testedByName: string
  instrument: string
  /** Readings as they were typed; nothing where nothing was measured. */
  oxygenPercent: string
  lelPercent: string
  h2sPpm: string
  coPpm: string
  /** When they were typed: without a network they wait in their form. */
  typedAt?: string
}

export type CheckAnswer = Pick<PermitCheck, 'id' | 'answer'> & { note: string; linkedId: string }

export interface ColdPermit {
  id: string
  permitNumber: string
  area: string | null
  project: string | null
  status: string
}

export interface LibraryPermit extends Pick<
  PermitLine,
  'id' | 'permitNumber' | 'permitType' | 'status' | 'description' | 'area' | 'createdAt' | 'closedAt'
> {
  finished: boolean
  contractor: string | null
  zone: string | null
  project: string | null
  requestedBy: string | null
  approvedAt: string | null
  closureReason: string | null
  parentNumber: string | null
  children: string[]
}

export interface PermitLibrary {
  permits: LibraryPermit[]
  /** How long finished permits stay in it. */
  days: number
  /** Whether it holds everybody's. */
  all: boolean
}

export interface PermitTypePolicy {
  permitType: PermitType
  maxActiveHours: number
  renewalHorizonHours: number
  requiresIsolation: boolean
  reminderMinutes: number
  handoverGraceMinutes: number
  closesDaily?: boolean | null
  requiresColdParent?: boolean | null
  requiresCso?: boolean | null
}

export interface PermitPolicies {
  types: PermitTypePolicy[]
  simopsBlocks: { id: string; typeA: PermitType; typeB: PermitType }[]
  csoPolicy: 'NOT_REQUIRED' | 'SELECTED_TYPES' | 'ALL_CONTRACTOR_PERMITS' | null
}

export interface PatrolSettings {
  enabled: boolean
  times: string[]
  roles: string[]
}

export interface PermitTemplateItem {
  id: string
  permitType: PermitType
  section: string
  textAr: string
  textEn: string
  /** With the limits in force in place of their names. */
  textArShown: string | null
  textEnShown: string | null
  active: boolean
  source: string | null
}

export interface TemplateVersion {
  version: number
  note: string
  items: number
  by: string
  createdAt: string
}

type TemplateText = Pick<PermitTemplateItem, 'section' | 'textAr' | 'textEn'>

export interface TemplateComparison {
  added: TemplateText[]
  removed: TemplateText[]
  changed: { before: TemplateText; after: TemplateText }[]
  policyChanges: { rule: string; before: string | number | boolean; after: string | number | boolean }[]
}

export interface DocumentSignoff {
  role: SignoffRole
  signerName: string
  signerNumber: string | null
  signedAt: string
  signatureVersion: number | null
  signature: string | null
  /** Which revision of the permit was signed. */
  revision: number
}

export interface PermitDocument {
  content: Pick<
    Permit,
    | 'permitType'
    | 'permitNumber'
    | 'revision'
    | 'description'
    | 'area'
    | 'validFrom'
    | 'validTo'
    | 'performerCompany'
    | 'performerName'
    | 'details'
  > & {
    project: string | null
    site: string | null
    zone: string | null
    contractor: string | null
    contractorNumber: string | null
    methodStatement: string | null
    liftPlans: string[] | null
    workers: {
      name: string
      number: string | null
      acknowledgedAt: string | null
      acknowledgementRecordedBy: string | null
    }[]
    assets: { name: string; code: string | null }[]
    isolations: (Pick<
      IsolationPlan,
      'name' | 'status' | 'verifiedByName' | 'verifiedAt' | 'verificationNote'
    > & {
      points: string[]
    })[]
    neighbours: (Pick<PermitLine, 'permitNumber' | 'permitType' | 'status' | 'area'> & {
      /** Who accepted them without a condition. Copies from before `conditions` was kept name each measure here. */
      measures: string[]
    })[]
    /** Copies from before they were kept have none. */
    conditions?: PermitCondition[]
    checks: Omit<PermitCheck, 'id' | 'requiresLink' | 'linkedId' | 'linkedLabel' | 'linkedStatus'>[]
    signoffs: DocumentSignoff[]
  }
  closure: {
    reason: string | null
    note: string | null
    closedAt: string | null
    signoffs: DocumentSignoff[]
  }
  /** What is known of the place of its work. */
  warnings: PermitWarning[]
  approved: boolean
  approvedAt: string | null
  hash: string | null
  /** Whether the permit still says what was approved. */
  intact: boolean | null
  links: {
    parent: Pick<PermitLine, 'permitNumber'> | null
    children: Pick<PermitLine, 'permitNumber' | 'permitType'>[]
    mocs: string[]
  }
}

export interface SignatureCheckResult {
  role: SignoffRole
  signerName: string
  signerNumber: string
  revision: number
  /** Signed with the registered signature, of this version. */
  smart: boolean
  signatureVersion: number | null
  integrity: 'MATCH' | 'CHANGED' | 'EARLIER_REVISION'
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** Permits to work: what may be done, by whom, until when. The backend decides each step. */
class PermitRepository {
  /** What the page's lines and views show of all permits. The card of one that is opened reads the rest. */
  list() {
    return backend.call('list_norva_site_safety_permits', {}, { gives: listOf<PermitLine> })
  }

  /**
   * The same without what was finished some time ago, which is nearly all. The cards that the reader will open first come
   * whole, since the network may be gone by then. For a list that is `shown` already, only how all stand now is asked.
   */
  listCurrent(shown?: PermitLine[] | null) {
    return backend.call(
      'list_norva_site_safety_permits',
      { p_current: true, ...(shown && { p_lines: true }) },
      { gives: (permits: PermitLine[] | null) => withCards(listOf(permits), shown ?? []) },
    )
  }

  /** One permit with all that its card shows; none when it is not there to see. */
  read(permitId: string) {
    return backend.call<Permit[] | null, Permit | undefined>(
      'list_norva_site_safety_permits',
      { p_permit_id: permitId },
      { gives: (permits) => permits?.[0] },
    )
  }

  create(fields: object) {
    return backend.callOnce<{ permitId: string }>('create_norva_site_safety_permit', { p_fields: fields })
  }

  answerChecks(permitId: string, answers: CheckAnswer[]) {
    return backend.act('answer_norva_site_safety_permit_checks', {
      p_permit_id: permitId,
      p_answers: answers,
    })
  }

  answerCheck(checkId: string, answer: CheckAnswer['answer']) {
    return backend.act('answer_norva_site_safety_permit_check', { p_check_id: checkId, p_answer: answer })
  }

  /** `before` are the details from which somebody began. */
  setDetails(permitId: string, details: PermitDetails, before: PermitDetails) {
    return backend.act('set_norva_site_safety_permit_details', {
      p_permit_id: permitId,
      p_details: details,
      p_before: before,
    })
  }

  updateScope(permitId: string, fields: object) {
    return backend.act('update_norva_site_safety_permit_scope', { p_permit_id: permitId, p_fields: fields })
  }

  gasTest(permitId: string, fields: GasTestInput) {
    return backend.callOnce(
      'record_norva_site_safety_gas_test',
      { p_permit_id: permitId, p_fields: fields },
      { gives: nothing },
    )
  }

  acknowledge({ id, seen }: Pick<Permit, 'id' | 'seen'>, workerId: string, signaturePath: string) {
    return backend.act('acknowledge_norva_site_safety_permit', {
      p_permit_id: id,
      p_worker_id: workerId,
      p_signature_path: signaturePath,
      p_seen: seen,
    })
  }

  setAckRequired(permitId: string, required: boolean) {
    return backend.act('set_norva_site_safety_permit_ack_required', {
      p_permit_id: permitId,
      p_required: required,
    })
  }

  coldPermits() {
    return backend.call('list_norva_site_safety_cold_permits', {}, { gives: listOf<ColdPermit> })
  }

  linkMoc(checkId: string, mocId: string | null) {
    return backend.act('link_norva_site_safety_permit_moc', { p_check_id: checkId, p_moc_id: mocId })
  }

  candidates(permitId: string, role: PermitRole) {
    return backend.call(
      'list_norva_site_safety_permit_candidates',
      { p_permit_id: permitId, p_role: role },
      { gives: listOf<PermitCandidate> },
    )
  }

  /** Takes a permit to its next step. The key lets the backend know a request that it has done already. */
  transition(
    permitId: string,
    action: PermitAction,
    payload: object = {},
    idempotencyKey: string = crypto.randomUUID(),
  ) {
    return backend.act('transition_norva_site_safety_permit', {
      p_permit_id: permitId,
      p_action: action,
      p_payload: payload,
      p_idempotency_key: idempotencyKey,
    })
  }

  /** Signs beside the steps, which the backend refuses: each person signs in their own. */
  sign(
    permitId: string,
    role: SignoffRole,
    signerName: string,
    signaturePath: string | null,
    useMySignature = false,
    csoId: string | null = null,
  ) {
    return backend.act('sign_norva_site_safety_permit', {
      p_permit_id: permitId,
      p_role: role,
      p_signer_name: signerName,
      p_signature_path: signaturePath,
      p_use_my_signature: useMySignature,
      p_cso_id: csoId,
    })
  }

  /** `others` are the permits that were read. */
  acceptSimops(permitId: string, note: string, others: string[]) {
    return backend.act('accept_norva_site_safety_permit_simops', {
      p_permit_id: permitId,
      p_note: note,
      p_others: others,
    })
  }

  /** A permit as it is printed; with `copyId`, as it was when somebody signed it. */
  document(permitId: string, copyId: number | null = null) {
    return backend.call<PermitDocument>('get_norva_site_safety_permit_document', {
      p_permit_id: permitId,
      p_signoff_id: copyId,
    })
  }

  verifySignatures(permitId: string) {
    return backend.call(
      'verify_norva_site_safety_permit_signatures',
      { p_permit_id: permitId },
      { gives: listOf<SignatureCheckResult> },
    )
  }

  library(archived: boolean) {
    return backend.call<PermitLibrary>('list_norva_site_safety_permit_library', { p_archived: archived })
  }

  setLibraryDays(days: number) {
    return backend.act('set_norva_site_safety_permit_library_days', { p_days: days })
  }

  reissue(permitId: string, validFrom: string, validTo: string) {
    return backend.callOnce<{ permitId: string }>('reissue_norva_site_safety_permit', {
      p_permit_id: permitId,
      p_valid_from: validFrom,
      p_valid_to: validTo,
    })
  }

  listIsolationPlans() {
    return backend.call('list_norva_site_safety_isolation_plans', {}, { gives: listOf<IsolationPlan> })
  }

  saveIsolationPlan(id: string | null, fields: object) {
    return backend.callOnce(
      'save_norva_site_safety_isolation_plan',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  transitionIsolation(
    { id, seen }: Pick<IsolationPlan, 'id' | 'seen'>,
    action: 'APPLY' | 'VERIFY' | 'REPORT_LOSS' | 'RELEASE',
    note: string | null,
  ) {
    return backend.act('transition_norva_site_safety_isolation', {
      p_plan_id: id,
      p_action: action,
      p_note: note,
      p_seen: seen,
    })
  }

  linkIsolation(permitId: string, planId: string, link: boolean) {
    return backend.act('link_norva_site_safety_permit_isolation', {
      p_permit_id: permitId,
      p_plan_id: planId,
      p_link: link,
    })
  }

  policies() {
    return backend.call<PermitPolicies>('get_norva_site_safety_permit_policies')
  }

  setPolicy(permitType: PermitType, fields: object) {
    return backend.act('set_norva_site_safety_permit_policy', { p_permit_type: permitType, p_fields: fields })
  }

  setCsoPolicy(policy: string) {
    return backend.act('set_norva_site_safety_cso_policy', { p_policy: policy })
  }

  patrolSettings() {
    return backend.call<PatrolSettings>('get_norva_site_safety_patrol_settings')
  }

  setPatrolSettings({ enabled, times, roles }: PatrolSettings) {
    return backend.act('set_norva_site_safety_patrol_settings', {
      p_enabled: enabled,
      p_times: times,
      p_roles: roles,
    })
  }

  setSimopsBlock(typeA: PermitType, typeB: PermitType, block: boolean) {
    return backend.act('set_norva_site_safety_simops_block', {
      p_type_a: typeA,
      p_type_b: typeB,
      p_block: block,
    })
  }

  listTemplates() {
    return backend.call('list_norva_site_safety_permit_templates', {}, { gives: listOf<PermitTemplateItem> })
  }

  saveTemplateItem(id: string | null, fields: object) {
    return backend.callOnce(
      'save_norva_site_safety_permit_template_item',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  templateVersions(permitType: PermitType) {
    return backend.call(
      'list_norva_site_safety_template_versions',
      { p_permit_type: permitType },
      { gives: listOf<TemplateVersion> },
    )
  }

  saveTemplateVersion(permitType: PermitType, note: string) {
    return backend.act('save_norva_site_safety_template_version', { p_permit_type: permitType, p_note: note })
  }

  /** Version 0 is the form as it is now. */
  compareTemplates(permitType: PermitType, from: number, to: number) {
    return backend.call<TemplateComparison>('compare_norva_site_safety_template_versions', {
      p_permit_type: permitType,
      p_from: from,
      p_to: to,
    })
  }
}

export const permitRepository = new PermitRepository()
