/*
 * Describes the assurance data and passes reads and changes of it to the backend. The constant
 * lists serve twice: the forms loop over them at run time, and the types are derived from them.
 * The service keeps nothing between calls; its methods put their arguments under the parameter
 * names that the backend calls use.
 */
import { backendService } from '@/core/backendService'
import { recordPage } from '@/core/recordPages'

/**
 * A value added here widens AssuranceObjectType and adds a chip to the plan editor, which looks up
 * its label under `object.` and the value.
 */
export const ASSURANCE_OBJECT_TYPES = [
  'PERMIT',
  'CONTRACTOR',
  'CRITICAL_CONTROL',
  'COMPETENCY',
  'MOC',
  'EMERGENCY',
  'CAPA',
] as const
/**
 * This order is also the order of the weight inputs and of the weights named in the list of plans.
 */
export const ASSURANCE_WEIGHT_FACTORS = [
  'sif',
  'controlFailures',
  'contractorBlocks',
  'repeatObservations',
  'recentChange',
  'previousFindings',
] as const
export const ASSURANCE_RESULTS = ['OK', 'FINDING', 'NOT_APPLICABLE'] as const

export type AssuranceObjectType = (typeof ASSURANCE_OBJECT_TYPES)[number]
export type WeightFactor = (typeof ASSURANCE_WEIGHT_FACTORS)[number]
export type AssuranceResult = (typeof ASSURANCE_RESULTS)[number]

/** How often each factor applies, or how much it weighs. */
export type Factors = Partial<Record<WeightFactor, number>>

export interface AssurancePlan {
  id: string
  titleAr: string
  titleEn: string
  objectTypes: AssuranceObjectType[]
  sampleSize: number
  /**
   * Partial, so a reader must allow for a factor that is missing.
   */
  weights: Factors
  frequencyDays: number | null
  skipRecentDays: number | null
  active: boolean
  lastRunAt: string | null
  open: number
  findings: number
}

interface AssuredObject {
  objectType: AssuranceObjectType
  objectId: string
  label: string
  labelAr: string | null
}

export interface AssuranceCheck extends AssuredObject {
  id: string
  planId: string
  score: number
  reasons: Factors
  /**
   * PLANNED is a status but not a result, so it cannot be passed to `recordCheck`.
   */
  status: 'PLANNED' | AssuranceResult
  resultNote: string | null
  verifiedByName: string | null
  verifiedAt: string | null
  correctiveActionId: string | null
}

/** A verified action, of which somebody has to say whether it has helped. */
export interface EffectivenessItem {
  id: string
  title: string
  verifiedAt: string
  /** The earlier action that did not help. */
  parentTitle: string | null
  /**
   * Compared with the viewer's profile id, so that whoever completed the action is not offered the
   * verdict.
   */
  completedBy: string | null
}

export interface AssuranceOverview {
  plans: AssurancePlan[]
  checks: AssuranceCheck[]
  effectiveness: EffectivenessItem[]
  ineffective90: number
  effective90: number
  repeated: (AssuredObject & { findings: number })[]
}

interface NewAction {
  title: string
  assigneeId: string | null
  dueDate: string | null
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class AssuranceService {
  overview() {
    return backend.call<AssuranceOverview>('list_norva_site_safety_assurance')
  }

  /**
   * A null id stands for a new plan. PlanEditor passes its changes as `fields`, not the whole
   * plan.
   */
  savePlan(id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_assurance_plan', { p_id: id, p_fields: fields })
  }

  runPlan(id: string) {
    return backend.call('run_norva_site_safety_assurance_plan', { p_plan_id: id })
  }

  /**
   * With a null `action` the check is recorded without a follow-up; RecordCheck passes one just
   * for a finding that has a title.
   */
  recordCheck(id: string, status: AssuranceResult, note: string, action: NewAction | null) {
    return backend.call('record_norva_site_safety_assurance_check', {
      p_check_id: id,
      p_status: status,
      p_note: note,
      p_capa: action,
    })
  }

  /**
   * Takes the id of the corrective action being judged, not that of a check.
   */
  judge(actionId: string, result: 'EFFECTIVE' | 'INEFFECTIVE', note: string) {
    return backend.call('verify_norva_site_safety_capa_effectiveness', {
      p_id: actionId,
      p_result: result,
      p_note: note,
    })
  }
}

export const assuranceService = new AssuranceService()

/** Where an object is found. */
export const pageOf = ({ objectType, objectId }: AssuredObject) =>
  recordPage(objectType === 'EMERGENCY' ? 'EMERGENCY_PLAN' : objectType, objectId)!
