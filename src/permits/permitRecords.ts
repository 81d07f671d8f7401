import type { WrittenRecord } from '@/core/useAskOfWriter'
import type { ControlState } from '@/planning/criticalControlRepository'
import type { PermitType } from '@/work/permitTypes'

/** Work is going on. */
export const WORKING_STATES = ['ACTIVE', 'RESUMED', 'HANDOVER_REQUIRED', 'HANDOVER_COMPLETED'] as const

/** The permit is not finished. */
export const LIVE_STATES = [
  'DRAFT',
  'SUBMITTED',
  'UNDER_REVIEW',
  'APPROVED',
  'READY',
  ...WORKING_STATES,
  'SUSPENDED',
  'HANDED_BACK',
] as const

export const FINISHED_PERMIT_STATES = ['CLOSED', 'CANCELLED', 'REJECTED', 'EXPIRED', 'EXTENDED'] as const

export type PermitStatus = (typeof LIVE_STATES)[number] | (typeof FINISHED_PERMIT_STATES)[number]

const isOneOf =
  <State extends string>(states: readonly State[]) =>
  (status: string): status is State =>
    (states as readonly string[]).includes(status)

export const isWorking = isOneOf(WORKING_STATES)
export const isLive = isOneOf(LIVE_STATES)

/** Its time is over, and nobody has handed its area back: people may still be there. */
export const awaitsHandback = ({ status, handedBackAt }: Pick<PermitLine, 'status' | 'handedBackAt'>) =>
  status === 'EXPIRED' && !handedBackAt

/** Nobody works under the permit any more, though it may still have to be closed. */
export const isOver = (status: PermitStatus) => !isLive(status) || status === 'HANDED_BACK'

/** The parts of a permit's form, in its order. */
export const CHECK_SECTIONS = ['QUESTION', 'HAZARD', 'PRECAUTION', 'PPE', 'CHECK', 'CONTROL'] as const
export type CheckSection = (typeof CHECK_SECTIONS)[number]

export const CLOSURE_REASONS = [
  'WORK_COMPLETED',
  'WORK_STOPPED',
  'EMERGENCY',
  'PERMIT_EXPIRED',
  'WORK_CANCELLED',
  'UNSAFE_CONDITION',
  'SCOPE_CHANGED',
  'OTHER',
] as const

/** Why work was stopped. */
export const STOP_TRIGGERS = [
  'CHANGED_CONDITIONS',
  'NEW_HAZARD',
  'FAILED_CONTROL',
  'ISOLATION_UNCERTAINTY',
  'EMERGENCY',
  'SIMOPS_CONFLICT',
  'UNSAFE_OBSERVATION',
  'LOSS_OF_AUTHORITY',
  'CONTRACTOR_ELIGIBILITY',
] as const

export const ISOLATION_TYPES = [
  'ELECTRICAL',
  'MECHANICAL',
  'HYDRAULIC',
  'PNEUMATIC',
  'PROCESS',
  'VALVE',
  'DRAINING',
  'DEPRESSURIZATION',
  'FLUSHING',
  'LOTO',
] as const

/** Who acts in each stage of a permit's approval. */
export const STAGE_ROLE = {
  AREA_REVIEW: 'AREA_OWNER',
  CSO_REVIEW: 'CSO',
  SAFETY_APPROVAL: 'SAFETY_OFFICER',
  CLOSURE_SAFETY: 'SAFETY_OFFICER',
} as const
export type PermitStage = keyof typeof STAGE_ROLE
export type PermitRole = (typeof STAGE_ROLE)[PermitStage] | 'PERMIT_HOLDER'

export type SignoffRole = 'EXECUTOR' | 'WORK_SUPERVISOR' | 'CONTRACTOR_SAFETY' | 'HSE_SUPERVISOR'

export type PermitAction =
  | 'SUBMIT'
  | 'REVISE'
  | 'AREA_SIGN'
  | 'CSO_SIGN'
  | 'APPROVE'
  | 'CLOSE'
  | 'RETURN'
  | 'REJECT'
  | 'REASSIGN'
  | 'PRESTART'
  | 'START'
  | 'SUSPEND'
  | 'MATERIAL_CHANGE'
  | 'REQUEST_HANDOVER'
  | 'ACCEPT_HANDOVER'
  | 'RENEW'
  | 'RESUME'
  | 'HAND_BACK'
  | 'CANCEL'
/** What somebody can do with a permit. The scope is changed where it stands. */
export type PermitStep = PermitAction | 'SCOPE'

/** Something that stands in a permit's way. Its text names what the other fields hold. */
export interface PermitBlocker {
  code: string
  name?: string
  status?: string
  count?: number
  kind?: string
  contractor?: string
  names?: string[]
  /** The same in Arabic, where they are texts of the system's own. */
  namesAr?: string[]
  roles?: SignoffRole[]
  requirementEn?: string
  requirementAr?: string
}

/** What people have written of a place: the five gravest, and how many there are. */
export interface KnownPlaces {
  places: {
    /** Where it is, as they wrote it. */
    area?: string
    since: string
    /** An accident's classification, GAS_TEST_FAILED or REJECTED. */
    kind?: string
    /** Only whoever may open an accident's report reads its words. */
    typed?: string
    typedAr?: string
    isPrivate?: true
    recordType: string
    /** For whoever may open it. */
    id?: string
    isMinor?: true
  }[]
  count: number
}

/** What stops no permit, and must not be overlooked. Its text names what the other fields hold. */
export interface PermitWarning extends Partial<KnownPlaces> {
  code: string
  /** Nothing of it is known to be dangerous. */
  isMinor?: true
  /** What people wrote, as the name that it is known by. */
  typed?: string
  /** The same in Arabic, where it is known. */
  typedAr?: string
  name?: string
  number?: string
  names?: string[]
  /** Of the permit's form. */
  fields?: string[]
  planned?: number
  stated?: number
  day?: string
  at?: string
  textEn?: string
  textAr?: string
  nowEn?: string
  nowAr?: string
  /** The record that it leads to. */
  id?: string
}

/** What somebody wrote who let the work go on: it holds as long as that does. */
export interface PermitCondition {
  typed: string
  saidBy?: string
  saidAt: string
  /** The permits beside which the work goes on by it. */
  beside?: string
}

/** How a box with these looks: red means that somebody may be hurt. */
export const toneOf = (these: { isMinor?: true }[] = []) =>
  these.every(({ isMinor }) => isMinor) ? 'warning' : 'danger'

export interface PermitCheck {
  id: string
  section: CheckSection | null
  textEn: string
  textAr: string | null
  answer: 'YES' | 'NO' | 'DONE' | 'NA' | null
  note: string | null
  /** What a yes has to be linked to: a type of permit, an isolation plan or a change request. */
  requiresLink: PermitType | 'ISOLATION_PLAN' | 'MOC' | null
  linkedId: string | null
  linkedLabel: string | null
  /** Null for an isolation. */
  linkedStatus: PermitStatus | null
}

export interface PermitGasTest {
  id: string
  testedAt: string
  testedByName: string
  instrument: string | null
  /** The permit of those who made it, where that is another one. */
  madeUnder: string | null
  recordedByName: string
  recordedAt: string
  oxygenPercent: number | null
  lelPercent: number | null
  h2sPpm: number | null
  coPpm: number | null
  result: 'PASS' | 'FAIL' | 'RECORDED'
  limits: Partial<
    Record<'oxygenMin' | 'oxygenMax' | 'lel' | 'h2s' | 'co', { value: number; source?: string }>
  >
}

export interface PermitWorker {
  id: string
  fullName: string
  /** Null where the type of work asks for no certificate. */
  competent: boolean | null
  acknowledgedAt?: string | null
  acknowledgementRecordedBy?: string | null
  acknowledgementSignature?: string | null
}

export interface RiskAcceptance {
  id: string
  status: 'PROPOSED' | 'APPROVED' | 'REJECTED' | 'WITHDRAWN' | 'EXPIRED'
  blockerCodes: string[]
  reason: string
  riskImpact: string
  compensatingControls: string
  scope: string | null
  effectiveFrom: string
  expiresAt: string
  reviewDate: string | null
  requestedBy: string
  requestedByName: string
  createdAt: string
  decidedByName: string | null
  decidedAt: string | null
  decisionNote: string | null
}

/** What the list shows of a permit that is not done with, and counts in its views. */
interface PermitStanding {
  health: 'HEALTHY' | 'ATTENTION_REQUIRED' | 'REVALIDATION_REQUIRED' | 'SUSPENDED_BLOCKED'
  blockers: PermitBlocker[]
  overlapCount: number
  /** Whether any of these is work that may not meet this one. */
  hasConflict: boolean
  simops: {
    result: 'ALLOW' | 'WARNING' | 'BLOCK'
    count: number
    acceptedAt?: string
    acceptedByName?: string
    acceptanceNote?: string
  } | null
  isolations: { id: string; title: string; status: IsolationPlanState }[]
  /** Whether somebody who works alone calls for help, or was not heard of in time. */
  dangerAlone: 'HELP' | 'MISSED' | null
  graceEndsAt: string | null
  /** Until when somebody still looks out for fire, once the area is handed back. */
  fireWatchUntil: string | null
}

/** What the list gives of a finished permit, too. */
interface PermitFacts {
  id: string
  permitNumber: string
  permitType: PermitType
  status: PermitStatus
  revision: number
  description: string
  area: string | null
  projectId: string | null
  contractorId: string | null
  performerCompany: string | null
  performerName: string | null
  issuedAt: string | null
  approvedBy: string | null
  approvedAt: string | null
  suspendedReason: string | null
  validFrom: string
  validTo: string
  createdAt: string
  requestedBy: string
  currentStage: PermitStage | null
  currentAssignee: string | null
  currentAssigneeName: string | null
  effectiveStart: string | null
  maxActiveUntil: string | null
  handedBackAt: string | null
  closedAt: string | null
  closureReason: string | null
  closureNote: string | null
  renewedTo: Pick<PermitFacts, 'id' | 'permitNumber' | 'status'> | null
}

/** A permit in the list. */
export type PermitLine = PermitFacts & Partial<PermitStanding>

/** All that a permit's card shows, which reads it when it opens. */
export interface Permit extends PermitFacts, PermitStanding {
  /** What it says, which goes back with a signature: nobody signs what they have not seen. */
  seen: { text: string }
  warnings: PermitWarning[]
  conditions: PermitCondition[]
  methodStatementId: string | null
  riskAssessmentId: string | null
  parentPermitId: string | null
  details: PermitDetails
  ackRequired: boolean
  issuedBy: string | null
  acceptedBy: string | null
  acceptedAt: string | null
  approvedHash: string | null
  closedBy: string | null
  rejectedReason: string | null
  csoStep: boolean
  /** What its reader is offered, the next step first; why they may not take it now, and who may. */
  steps: { step: PermitStep; refusal: string | null; waitsFor: string | null }[]
  /** Those that its reader may hand over. */
  handoverRoles: PermitRole[]
  /** Who lets stopped work go on. */
  officer: { id: string; name: string } | null
  holder: string | null
  handoverRole: PermitRole | null
  renewedFromNumber: string | null
  suspendedTrigger: (typeof STOP_TRIGGERS)[number] | null
  handback: {
    workStatus: 'COMPLETED' | 'STOPPED'
    equipmentState: string
    isolationHandling: string | null
    outstandingActions: string | null
    proposedReason: string
  } | null
  policy: { maxActiveHours: number; requiresIsolation: boolean; closesDaily: boolean }
  /** What the approval of a draft will ask besides. */
  laterBlockers: PermitBlocker[]
  overlaps: (Pick<
    PermitLine,
    'id' | 'permitNumber' | 'permitType' | 'status' | 'area' | 'validFrom' | 'validTo'
  > & {
    /** Whether the two may go on together; null while neither disturbs the other. */
    verdict: 'BLOCK' | 'WARNING' | 'ACCEPTED' | null
    /** Whether the two may not meet, and nobody has accepted it. */
    conflicts: boolean
  })[]
  route: {
    revision: number
    stage: PermitStage
    assigneeName: string
    decision: string | null
    decidedAt: string | null
    note: string | null
  }[]
  responsibilities: {
    role: PermitRole
    userId: string
    name: string
    windowEnd: string | null
    nomineeName: string | null
    isDeactivated: boolean
  }[]
  signoffs: {
    role: SignoffRole
    stage: 'APPROVAL' | 'CLOSURE'
    signerName: string
    signedAt: string
    /** By which the permit can be read as it was signed. */
    copyId: number | null
  }[]
  handovers: {
    acceptedAt: string
    outgoing: string | null
    incoming: string
    workState: string
    hazards: string | null
    controlsState: string | null
    isolationState: string | null
    outstandingActions: string | null
  }[]
  /** What was noted beside the last hand-back that does more than agree. */
  handbackNote: string | null
  /** Where it came to no other status, somebody changed it after it was signed. */
  transitions: { at: string; to: PermitStatus | null; actorName: string | null; reason: string | null }[]
  workers: PermitWorker[]
  assets: {
    id: string
    name: string
    /** It stands on the machine itself. */
    code: string | null
    status: string
  }[]
  checks: PermitCheck[]
  gasTests: PermitGasTest[]
  /** By which the work is done. */
  plans: {
    kind: 'METHOD_STATEMENT' | 'RISK_ASSESSMENT' | 'LIFT_PLAN'
    id: string
    title: string
    version: string
    /** Its reader may not open it. */
    isPrivate: boolean
  }[]
  links: {
    parent: Pick<PermitLine, 'id' | 'permitNumber' | 'status'> | null
    children: Pick<PermitLine, 'id' | 'permitNumber' | 'permitType' | 'status'>[]
  }
  criticalControls: {
    id: string
    code: string
    titleAr: string
    titleEn: string
    scope: 'PERMIT' | 'SITE'
    state: ControlState
    /** The work was stopped since it was last verified. */
    isFromBeforeStop: boolean
    /** Why it does not apply. */
    reason: string | null
  }[]
  riskAcceptances: RiskAcceptance[]
}

export const isWhole = (permit: PermitLine): permit is Permit => 'checks' in permit

/** What decides whether the work of a permit may go on, or begin. */
export const standingOf = (permit: PermitLine | null | undefined) =>
  permit && [permit.status, ...(permit.blockers ?? []).map(({ code }) => code).toSorted()].join()

/** Permits as they stand now, with the cards of those that stand as they did: the network may be gone when one is opened. */
export function withCards(permits: PermitLine[], known: PermitLine[]) {
  const cards = new Map(known.filter(isWhole).map((card) => [card.id, card]))
  return permits.map((permit) => {
    const card = cards.get(permit.id)
    return card && standingOf(card) === standingOf(permit) ? { ...card, ...permit } : permit
  })
}

/** What stands in a permit's way. A signature that somebody is being asked for does not. */
export const realBlockers = ({
  blockers = [],
  currentStage,
  status,
}: Pick<PermitLine, 'blockers' | 'currentStage' | 'status'>) =>
  blockers.filter(({ code }) => code !== 'SIGNOFF_MISSING' || (currentStage === null && status !== 'DRAFT'))

/** Danger is a hazard that is there, and everything else that is not. */
export const isDanger = (section: CheckSection | null, answer: PermitCheck['answer']) =>
  answer === (section === 'HAZARD' ? 'YES' : 'NO')

/** What a type's paper form asks besides its questions, as it was typed. */
export type PermitDetails = Partial<Record<string, string>>

export const ISOLATION_PLAN_STATES = ['PLANNED', 'APPLIED', 'VERIFIED', 'LOST', 'RELEASED'] as const
export type IsolationPlanState = (typeof ISOLATION_PLAN_STATES)[number]

export interface IsolationPoint {
  tag: string
  isolationType: (typeof ISOLATION_TYPES)[number]
  method: string
  location: string
  lockRef: string
}

export interface IsolationPlan {
  id: string
  /** Its title, place and points: another unit's may have the same title. */
  name: string
  title: string
  area: string | null
  status: IsolationPlanState
  points: IsolationPoint[]
  /** What it said, to be sent back with the word that its points are locked. */
  seen: WrittenRecord['seen']
  permits: { id: string; permitNumber: string; status: PermitStatus }[]
  verifiedAt: string | null
  verifiedByName: string | null
  verificationNote: string | null
  lostReason: string | null
  /** What is known where it is, or is unfinished behind it. */
  known: KnownPlaces | null
}

/** Who may take a role on a permit. */
export interface PermitCandidate {
  userId: string
  name: string
  personNumber: string
  jobFunctionEn: string | null
  jobFunctionAr: string | null
  contractorName: string | null
}
