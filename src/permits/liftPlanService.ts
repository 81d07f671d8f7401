import type { WrittenRecord } from '@/core/useAskOfWriter'
import { backendService, nothing } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import type { CalculationStatus, EngineeringResult } from './engineering/record'

export const LIFT_CATEGORIES = ['ROUTINE', 'COMPLEX', 'CRITICAL'] as const
export const LIFT_EQUIPMENT_TYPES = ['CRANE', 'HOIST', 'OTHER'] as const
export const LIFT_PLAN_ROLES = [
  'APPOINTED_PERSON',
  'LIFT_SUPERVISOR',
  'CRANE_OPERATOR',
  'SLINGER_SIGNALLER',
  'BANKSMAN',
  'OTHER',
] as const

export interface LiftPlanPerson {
  role: (typeof LIFT_PLAN_ROLES)[number]
  name: string
}

export interface LiftPlanCheck {
  item: string
  done: boolean
}

export interface LiftPlanCalculation {
  id: string
  calculatorKey: string
  label: string | null
  status: CalculationStatus
  result: EngineeringResult['result']
  /** How a sling hangs, as it was entered. */
  slingInputs: object | null
  /** For which a crane's load chart was read. */
  radiusM: number | null
  loadKg: number | null
  /** With which it would still pass. */
  heaviestLoadKg: number | null
  computedAt: string
}

/** Something that still keeps a plan from being sent. */
export interface LiftPlanGap {
  code: string
  field?: string
  calculator?: string
  label?: string | null
  check?: string | null
  status?: string
}

export interface LiftPlan extends WrittenRecord {
  id: string
  planNumber: string
  revision: number
  title: string
  status: 'DRAFT' | 'SUBMITTED' | 'REVIEWED' | 'APPROVED' | 'REJECTED' | 'SUPERSEDED'
  /** The permit under which the lift is made. */
  permitId: string | null
  permitNumber: string | null
  /** What lifts there now, which may be another crane than the plan was written for. */
  machines: string[]
  /** It was approved, and its permit can still be chosen. */
  lacksPermit: boolean
  /** Whose work goes on by this plan. */
  workingPermits: string[]
  liftCategory: (typeof LIFT_CATEGORIES)[number] | null
  details: Partial<Record<string, string>>
  personnel: LiftPlanPerson[]
  prestartChecks: LiftPlanCheck[]
  calculations: LiftPlanCalculation[]
  /** Flatter slings are left to an engineer. */
  minSlingAngleDeg: number
  gaps: LiftPlanGap[]
  /** All who wrote it. */
  createdByName: string
  reviewedByName: string | null
  reviewedAt: string | null
  reviewNote: string | null
  approvedByName: string | null
  approvedAt: string | null
  approvalNote: string | null
  rejectionNote: string | null
  /** Why it takes the place of the revision before. */
  revisionReason: string | null
}

export type LiftPlanAction = 'SUBMIT' | 'REVIEW' | 'REJECT' | 'APPROVE' | 'REVISE'

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class LiftPlanService {
  list() {
    return backend.call<{ plans: LiftPlan[] | null }, LiftPlan[]>(
      'list_norva_site_safety_lift_plans',
      {},
      { gives: ({ plans }) => plans ?? [] },
    )
  }

  save(id: string | null, fields: object) {
    return backend.callOnce(
      'save_norva_site_safety_lift_plan',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  /** Gives the id of the new revision, where this made one. */
  transition(
    { id, seen, machines }: Pick<LiftPlan, 'id' | 'seen' | 'machines'>,
    action: LiftPlanAction,
    note: string | null,
  ) {
    return backend.call<{ revisionId: string | null }, string | null>(
      'transition_norva_site_safety_lift_plan',
      { p_id: id, p_action: action, p_note: note, p_seen: { ...seen, machines } },
      { gives: ({ revisionId }) => revisionId },
    )
  }

  /** Keeps a result as it is. Nobody can change it afterwards. */
  recordCalculation(record: EngineeringResult, label: string, liftPlanId: string | null) {
    const { timestamp: _, ...content } = record
    return sendOnce('engineering calculation', [content, label, liftPlanId], (id) =>
      backend.act('record_norva_site_safety_engineering_calculation', {
        p_calculator_key: record.calculatorId,
        p_version: record.calculatorVersion,
        p_inputs: record.inputs,
        p_result: record,
        p_label: label,
        p_lift_plan_id: liftPlanId,
        p_permit_id: null,
        p_capture_id: id,
      }),
    )
  }
}

export const liftPlanService = new LiftPlanService()
