import type { WrittenRecord } from '@/core/useAskOfWriter'
import type { ApprovalLevel } from '@/organisation/governanceRepository'
import type { SafetyActivityKey } from '@/work/activities'

export const METHOD_STATEMENT_STATUSES = ['DRAFT', 'UNDER_REVIEW', 'REVISION_REQUIRED', 'APPROVED'] as const
export type MethodStatementStatus = (typeof METHOD_STATEMENT_STATUSES)[number]

export interface MethodStatementSummary {
  id: string
  title: string
  status: MethodStatementStatus
  version: number
  /** Its next version is approved: nobody works by this one any more. */
  isSuperseded: boolean
  previousVersionId: string | null
  projectName: string | null
  createdAt: string
}

export interface WorkStep {
  /** None on a step that was never saved. */
  id?: string
  sequenceNo: number
  description: string
  activityKeys: SafetyActivityKey[]
  contextFactors: string[]
  equipment?: string | null
  location?: string | null
  notes?: string | null
}

export interface StoredStatement extends MethodStatementSummary, WrittenRecord {
  taskId: string | null
  workAreas: string | null
  department: string | null
  projectDescription: string | null
  contractorData: unknown
  responsiblePersons: unknown
  workTeam: unknown
  equipmentPpe: unknown
  workSteps: unknown
  chemicalsUsed: unknown
  accessEgressMethod: string | null
  emergencyProcedures: string | null
  requiredPpe: unknown
  vehicleTrafficRequirements: string | null
  wasteManagementRequirements: string | null
  environmentalControls: unknown
  temporaryRequirements: string | null
  otherNotes: string | null
  clientRequirements: string | null
  requiredPermitActivityKeys: unknown
  formDetails: unknown
  reviewedBy: string | null
  reviewedAt: string | null
  approvedBy: string | null
  approvedAt: string | null
  revisionReason: string | null
  approvalLevel: ApprovalLevel | null
  finalApproverId: string | null
  /** The state that a save names as the one it began from. */
  editedAt: string
}

export interface MethodStatement extends Omit<StoredStatement, 'workSteps'> {
  workSteps: WorkStep[]
  finalApproverName: string | null
  createdByName: string | null
  approvedByName: string | null
  /** The one that was begun from it, as far as this person sees it. */
  nextVersionId: string | null
  /** Whether this person may, whatever the status. */
  canEdit: boolean
}

/** What a step can involve whatever its activity is, with the words by which a description tells of it. */
export interface ContextFactor {
  key: string
  category: string
  nameEn: string
  nameAr: string
  keywordsEn: string[]
  keywordsAr: string[]
  sourceTitle: string | null
}

export interface NewMethodStatementInput {
  title: string
  projectName?: string
  workAreas?: string
  projectDescription?: string
}
