import type { SafetyActivityKey } from '@/work/activities'
import type { CalculationOutputKind, TaskCalculatorKey } from '../calculatorKeys'

export interface SafetyActivity {
  activityKey: SafetyActivityKey
  name: string
  nameAr: string
}

/** 'synced' is on the server; the others exist on this device only. */
export type TaskSyncStatus = 'synced' | 'pending_create' | 'sync_failed'

export interface TaskSummary {
  /** Begins with "local-" while the task exists on this device only. */
  id: string
  title: string
  status: string
  activityKey: SafetyActivityKey
  createdAt: string
  syncStatus: TaskSyncStatus
}

/** What the server says of a task in lists, and what this device keeps of it for reading without a network. */
export interface StoredTask extends Omit<TaskSummary, 'syncStatus'> {
  description: string | null
  countryCode: string
}

/** What a form knows of a new task, trimmed. */
export interface NewTask {
  title: string
  description: string
  /** The activity's own fields, by name. */
  context: Record<string, unknown>
}

export interface TaskContextEntry {
  fieldKey: string
  fieldValue: unknown
}

export interface TaskHazard {
  id: string
  code: string
  title: string
  titleAr: string | null
  description: string | null
  descriptionAr: string | null
}

export interface TaskControl extends TaskHazard {
  hazardId: string
}

/** A calculator's result, told apart by its `kind`, with the result's fields beside it. */
interface CalculationOutputs {
  kind: CalculationOutputKind
  [field: string]: unknown
}

export interface NewCalculation {
  taskId: string
  calculatorKey: TaskCalculatorKey
  calculatorVersion: string
  inputs: Record<string, unknown>
  outputs: CalculationOutputs
}

export interface CalculationRecord {
  id: string
  /** 'unknown' when the stored result no longer names its calculator. */
  calculatorKey: TaskCalculatorKey | 'unknown'
  calculatorVersion: string
  inputs: Record<string, unknown>
  outputs: CalculationOutputs | null
  /** None while the result waits on this device. */
  computedAt: string | null
}

export type RequirementDecision = 'ACCEPTED' | 'REJECTED'

interface SuggestedReference {
  title: string
  titleAr: string | null
  referenceType: string
  issuingOrganization: string | null
  issuingOrganizationAr: string | null
  status: string
  sourceFileUrl: string | null
}

export interface RequirementSuggestion {
  /** Of the link between task and reference, which `decideRequirement` takes. */
  id: string
  requirementId: string
  status: 'AI_SUGGESTED' | RequirementDecision
  aiRationale: string
  similarityScore: number | null
  requirement: SuggestedReference | null
}

/** What belongs to a task and is read beside it. */
export interface TaskLists {
  context: TaskContextEntry[]
  hazards: TaskHazard[]
  controls: TaskControl[]
  /** Oldest first. */
  calculations: CalculationRecord[]
  /** The most fitting first. */
  requirementSuggestions: RequirementSuggestion[]
}

export interface TaskDetail extends StoredTask, TaskLists {
  /** Whether the reader may change it; otherwise it was only shown to them. */
  canEdit: boolean
  syncStatus: TaskSyncStatus
  /** Why the last attempt to create a task of this device failed. */
  syncError?: string | null
  /** Lists that are empty only because they could not be read, each with the reason. */
  unread: Partial<Record<keyof TaskLists, string>>
}

export interface TaskAnalysisResult {
  candidatesRetrieved: number
  suggestionsCreated: number
  externalAdded: number
  /** Whether the provider searched the web. */
  web: boolean
  provider: string | null
  sources: { url: string; title: string }[]
}

export interface SimilarApprovedTask {
  taskId: string
  title: string
  status: string
  updatedAt: string
  hazardCount: number
  controlCount: number
  calculationCount: number
}

export interface StoredFile {
  id: string
  /** The file's path in the bucket, or its name while it waits on this device. */
  fileUrl: string
  fileKind: string
  capturedAt: string
}

export interface TaskEvidence extends StoredFile {
  pending?: boolean
  failed?: boolean
}

/** A file of any record; the task's fields are null for those of other records. */
export interface OrganizationEvidence extends StoredFile {
  taskId: string | null
  taskTitle: string | null
  activityKey: SafetyActivityKey | null
  capturedByName: string | null
}

export interface TaskReviewEntry {
  id: string
  kind: string
  previousStatus: string
  newStatus: string
  comment: string | null
  createdAt: string
  reviewerName: string | null
}
