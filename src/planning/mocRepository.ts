/*
 * Defines the fixed lists and record types of changes, and the repository that reads and writes
 * them through the backend. Types are derived from the `as const` lists, so the options on screen
 * and the accepted values come from one place. The methods keep no state: each turns its arguments
 * into the named parameters of one backend call. Callers read the records again after a write to
 * see the new status and counts.
 */
import type { CorrectiveAction } from '@/registers/correctiveActionService'
import type { WrittenRecord } from '@/core/useAskOfWriter'
import { backendService, listOf, nothing } from '@/core/backendService'

/**
 * The order here is the order of the options in the editor. EMERGENCY also opens the review while
 * the change is still SUBMITTED.
 */
export const MOC_CHANGE_TYPES = ['PERMANENT', 'TEMPORARY', 'EMERGENCY'] as const

export const MOC_CATEGORIES = [
  'WORKPLACE',
  'WORK_ORGANIZATION',
  'WORKING_CONDITIONS',
  'EQUIPMENT',
  'PROCESS_TECHNOLOGY',
  'PROCEDURE',
  'MATERIALS',
  'PERSONNEL',
  'LEGAL',
  'HAZARD_KNOWLEDGE',
  'DESIGN',
  'OTHER',
] as const

/** What a change may affect. */
export const MOC_IMPACT_AREAS = [
  'PEOPLE',
  'PROCEDURES',
  'DOCUMENTS',
  'TRAINING',
  'EQUIPMENT',
  'EMERGENCY',
  'PERMITS',
  'LEGAL',
  'ENVIRONMENT',
  'CONTRACTORS',
] as const
type ImpactArea = (typeof MOC_IMPACT_AREAS)[number]

/** What the review before start-up asks. */
export const MOC_REVIEW_ITEMS = [
  'SPEC',
  'PROCEDURES',
  'HAZARD_ANALYSIS',
  'TRAINING',
  'DOCUMENTS',
  'COMMUNICATED',
] as const
export type ReviewItem = (typeof MOC_REVIEW_ITEMS)[number]

/**
 * YES and NA both settle a question; NO is stored as an answer but leaves it unsettled.
 */
export const MOC_REVIEW_ANSWERS = ['YES', 'NA', 'NO'] as const
export type ReviewAnswer = (typeof MOC_REVIEW_ANSWERS)[number]

export const MOC_RISK_LEVELS = ['LOW', 'MEDIUM', 'HIGH'] as const
type RiskLevel = (typeof MOC_RISK_LEVELS)[number]

export const MOC_TEMPORARY_OUTCOMES = ['REVERTED', 'MADE_PERMANENT'] as const
type TemporaryOutcome = (typeof MOC_TEMPORARY_OUTCOMES)[number]

export type MocStatus =
  | 'DRAFT'
  | 'SUBMITTED'
  | 'APPROVED'
  | 'REJECTED'
  | 'IMPLEMENTED'
  | 'CLOSED'
  | 'CANCELLED'

/**
 * These are steps, not statuses: a step is sent by name, and the resulting status is read from the
 * record afterwards.
 */
export type MocTransition = 'SUBMIT' | 'APPROVE' | 'REJECT' | 'IMPLEMENT' | 'CLOSE' | 'CANCEL'

/** What may be decided on each type of record that a change touches. */
export const MOC_IMPACT_ACTIONS = {
  PERMIT: ['NO_IMPACT', 'WARNING', 'REVALIDATION', 'REAPPROVAL', 'SUSPEND', 'STOP'],
  METHOD_STATEMENT: ['NO_IMPACT', 'WARNING', 'REAPPROVAL'],
  RISK_ASSESSMENT: ['NO_IMPACT', 'WARNING', 'REAPPROVAL'],
  CRITICAL_CONTROL: ['NO_IMPACT', 'WARNING', 'REVALIDATION'],
  ISOLATION_PLAN: ['NO_IMPACT', 'WARNING', 'REVALIDATION'],
  SIMOPS: ['NO_IMPACT', 'WARNING', 'REVALIDATION'],
  WORKER_COMPETENCY: ['NO_IMPACT', 'WARNING', 'REVALIDATION'],
  CONTRACTOR: ['NO_IMPACT', 'WARNING', 'REVALIDATION'],
} as const
/**
 * The list for PERMIT contains each action found in the other lists, so its members can stand for
 * all of them. An action added only to another list would fall outside this type.
 */
export type ImpactAction = (typeof MOC_IMPACT_ACTIONS.PERMIT)[number]

export interface MocRecord extends WrittenRecord {
  id: string
  mocNumber: string
  title: string
  changeType: (typeof MOC_CHANGE_TYPES)[number]
  category: (typeof MOC_CATEGORIES)[number]
  status: MocStatus
  description: string
  reason: string
  technicalBasis: string
  hazards: string
  proceduresToUpdate: string
  trainingRequired: string
  /** None for the head office. */
  projectId: string | null
  area: string
  startDate: string | null
  /**
   * `isPastEnd` compares this with today as plain text, which gives the right order only for
   * year-first, zero-padded dates. Null is never past its end.
   */
  endDate: string | null
  createdAt: string
  approverId: string | null
  /**
   * Null on an IMPLEMENTED change that went ahead of its approval means that the decision is still
   * due.
   */
  decidedAt: string | null
  decisionNote: string | null
  riskBefore: RiskLevel | null
  riskAfter: RiskLevel | null
  /**
   * An absent area reads as not ticked.
   */
  impact: Partial<Record<ImpactArea, boolean>>
  /**
   * An absent item is unanswered, so an empty object means that the review has not begun.
   */
  pssr: Partial<Record<ReviewItem, { answer: ReviewAnswer }>>
  methodStatementId: string | null
  openActions: number
  /**
   * Counts records still to be resolved, including those with an action already chosen;
   * `impactsUndecided` counts those without one. With 5 here and 2 there, 3 are decided but not
   * yet resolved.
   */
  impactsOpen: number
  impactsUndecided: number
  /**
   * Keeps a rejected change among the current ones until it is cancelled, and makes an implemented
   * one wait for a decision.
   */
  implementedBeforeApproval: boolean
  closureNote: string | null
  cancelNote: string | null
  temporaryOutcome: TemporaryOutcome | null
  updatedAt: string
}

/** A record that a change touches, with what was decided on it. */
export interface MocImpact {
  /**
   * Identifies the impact itself; the touched record is `objectId`. `decideImpact` takes this one.
   */
  id: string
  objectType: keyof typeof MOC_IMPACT_ACTIONS
  objectId: string
  /** For a control that is touched on one permit. */
  contextPermitId: string | null
  label: string
  labelAr: string | null
  /** Why it is touched, and the name of the record that leads to it. */
  reason: string
  cause: string | null
  /** Open until what was decided has come true. */
  status: 'OPEN' | 'RESOLVED'
  /**
   * Can be set while the status is still OPEN, since deciding and resolving are separate.
   */
  action: ImpactAction | null
  decisionNote: string
  decidedByName: string
  decidedAt: string | null
  resolution: string | null
}

/** Something that has to be done for a change: a corrective action, worked on in their register. */
export type MocAction = Pick<
  CorrectiveAction,
  'id' | 'title' | 'status' | 'effectiveness' | 'dueDate' | 'assignedUserId'
>

interface TransitionOptions {
  note?: string
  approverId?: string
  outcome?: string | null
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class MocRepository {
  list() {
    return backend.call('list_norva_site_safety_mocs', {}, { gives: listOf<MocRecord> })
  }

  /**
   * A null id stands for a new change. `fields` carries what the editor hands over after `sent`,
   * not a whole record.
   */
  save(id: string | null, fields: object) {
    return backend.callOnce<{ mocId: string }>('save_norva_site_safety_moc', { p_id: id, p_fields: fields })
  }

  answerReview(id: string, item: ReviewItem, answer: ReviewAnswer, note: string | null = null) {
    return backend.act('answer_norva_site_safety_moc_review', {
      p_id: id,
      p_key: item,
      p_answer: answer,
      p_note: note,
    })
  }

  /**
   * Asks for the change and not a bare id because `seen` has to go along with the step. Callers
   * pass the record they are showing, so the value matches what the reader had in front of them.
   */
  transition(
    { id, seen }: Pick<MocRecord, 'id' | 'seen'>,
    action: MocTransition,
    { note, approverId, outcome }: TransitionOptions = {},
  ) {
    // JSON leaves out undefined keys, so `?? null` keeps each parameter in the request. A blank
    // note is neither null nor undefined and passes through as it is.
    return backend.call('transition_norva_site_safety_moc', {
      p_id: id,
      p_action: action,
      p_note: note ?? null,
      p_approver_id: approverId ?? null,
      p_outcome: outcome ?? null,
      p_seen: seen,
    })
  }

  /**
   * The source type and id tie the new action to its change. `listActions` filters on the same
   * pair, so the two must stay in step.
   */
  addAction(id: string, title: string, assignedUserId: string | null, dueDate: string | null) {
    return backend.callOnce(
      'create_norva_site_safety_corrective_action',
      {
        p_source_type: 'MOC',
        p_source_id: id,
        p_title: title,
        p_assigned_user_id: assignedUserId,
        p_due_date: dueDate,
      },
      { gives: nothing },
    )
  }

  /** Oldest first. */
  listActions(id: string) {
    // The aliases rename the columns to the names in `MocAction`; a field added to that type needs
    // a column here as well.
    return backend.list<MocAction>((client) =>
      client
        .from('safety_corrective_actions')
        .select('id, title, status, effectiveness, dueDate:due_date, assignedUserId:assigned_user_id')
        .eq('source_type', 'MOC')
        .eq('source_id', id)
        .order('created_at'),
    )
  }

  listImpacts(id: string) {
    return backend.call('list_norva_site_safety_moc_impacts', { p_moc_id: id }, { gives: listOf<MocImpact> })
  }

  /**
   * Takes the id of the change, whereas `decideImpact` below takes the id of a single impact.
   */
  scanImpacts(id: string) {
    return backend.call('scan_norva_site_safety_moc_impacts', { p_moc_id: id })
  }

  decideImpact(id: string, action: ImpactAction, note: string) {
    return backend.call('decide_norva_site_safety_moc_impact', {
      p_impact_id: id,
      p_action: action,
      p_note: note,
    })
  }
}

export const mocRepository = new MocRepository()
