import type { WrittenRecord } from '@/core/useAskOfWriter'
import type { ApprovalLevel } from '@/organisation/governanceRepository'
import type { SafetyActivityKey } from '@/work/activities'
import type { RiskLevel } from './riskAssessments/riskLevels'

export const RISK_ASSESSMENT_STATUSES = ['DRAFT', 'UNDER_REVIEW', 'APPROVED'] as const
export type RiskAssessmentStatus = (typeof RISK_ASSESSMENT_STATUSES)[number]

/** Whether a hazard is there in its step, as far as anybody has said. */
export const RISK_ROW_APPLICABILITY = [
  'TO_CONFIRM',
  'APPLICABLE',
  'NOT_APPLICABLE',
  'REQUIRES_FIELD_VERIFICATION',
] as const
export type RiskRowApplicability = (typeof RISK_ROW_APPLICABILITY)[number]

/** Why an AI provider gave nothing: the function's code is "AI_" and one of these. */
export const AI_GENERATION_ERROR_KINDS = [
  'OVERLOADED',
  'RATE_LIMITED',
  'QUOTA_EXCEEDED',
  'AUTH',
  'INVALID_MODEL',
  'BAD_REQUEST',
  'BLOCKED',
  'SERVER',
  'NETWORK',
  'EMPTY_RESPONSE',
  'INVALID_OUTPUT',
] as const

export interface RiskAssessmentBrief {
  id: string
  status: RiskAssessmentStatus
  /** Its method statement has been revised since. */
  isStale: boolean
  createdAt: string
}

export interface RiskAssessmentSummary extends RiskAssessmentBrief {
  generatedBy: string
  aiProvider: string | null
  aiModel: string | null
  methodStatementId: string
  methodStatementTitle: string
  methodStatementVersion: number
  project: string | null
}

/** A control that the library offers against a hazard. */
export interface ControlSuggestion {
  title: string
  titleAr?: string | null
  /** Its level in the hierarchy of controls. */
  type?: string | null
}

/** Whether a measure is this control of the library, in whichever language it was chosen. */
export const isControl =
  ({ title, titleAr }: ControlSuggestion) =>
  (measure: string) =>
    measure === title || measure === titleAr

export interface RequirementRef {
  title: string
  titleAr: string | null
  kind: string
  /** Of a clause of the company's own documents. */
  source?: string
  clause?: string
}

/** Severity and likelihood are 1 to 5, before the controls and with them. None were given to what nobody has judged. */
interface Ratings {
  initialSeverity: number | null
  initialLikelihood: number | null
  finalSeverity: number | null
  finalLikelihood: number | null
}

/** What can harm people in one step. */
export interface RiskAssessmentRow extends Ratings {
  id: string
  sequenceNo: number
  workStepRef: string | null
  associatedTask: string | null
  personsExposed: string | null
  hazardClassification: string | null
  hazardIdentification: string
  hazardImpact: string | null
  initialRiskLevel: RiskLevel | null
  controlType: string | null
  controlMeasures: string[]
  finalRiskLevel: RiskLevel | null
  stepId: string | null
  stepSequenceNo: number | null
  activityKey: SafetyActivityKey | null
  hazardCode: string | null
  hazardTitleAr: string | null
  hazardDescriptionAr: string | null
  controlSuggestions: ControlSuggestion[]
  requirementRefs: RequirementRef[]
  applicability: RiskRowApplicability
  applicabilityNote: string | null
  aiSuggested: boolean
  aiNotInLibrary: boolean
  aiRationale: string | null
  suggestedInitialSeverity: number | null
  suggestedInitialLikelihood: number | null
  suggestedFinalSeverity: number | null
  suggestedFinalLikelihood: number | null
  suggestedControlMeasures: string[]
  factorKey: string | null
  /** That of the worst that can credibly happen. */
  defaultSeverity: number | null
  ratingBasis: 'DEFAULT' | 'REVIEWER' | 'AI' | null
  /** Why a reviewer has changed the numbers. */
  ratingNote: string | null
}

export interface RiskAssessment extends WrittenRecord {
  id: string
  methodStatementId: string
  methodStatementVersion: number
  status: RiskAssessmentStatus
  isStale: boolean
  contractor: string | null
  workArea: string | null
  project: string | null
  assessmentDate: string
  generatedBy: string
  aiProvider: string | null
  aiModel: string | null
  approvedAt: string | null
  methodStatementTitle: string
  approvalLevel: ApprovalLevel | null
  finalApproverId: string | null
  finalApproverName: string | null
  createdByName: string | null
  approvedByName: string | null
  /** Whoever answered for the model's part in it found it wrong, and why. */
  aiRejection: { reviewerName: string | null; reviewNote: string | null } | null
  /** Whether this person may, whatever the status. */
  canEdit: boolean
  rows: RiskAssessmentRow[]
}

export interface RowRating {
  initialSeverity: number
  initialLikelihood: number
  finalSeverity: number
  finalLikelihood: number
  controlMeasures: string[]
  /** Why a stored number becomes another. */
  reason?: string
}

/** What is left out stays as it is stored. */
export type RiskRowUpdate = Partial<
  Pick<
    RiskAssessmentRow,
    | 'personsExposed'
    | 'hazardClassification'
    | 'hazardIdentification'
    | 'hazardImpact'
    | 'controlType'
    | 'controlMeasures'
  > &
    Ratings
>

export interface GeneratedRiskAssessment {
  riskAssessmentId: string
  rowsGenerated: number
}
