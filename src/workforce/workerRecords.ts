import type { SafetyActivityKey } from '@/work/activities'

export const CREDENTIAL_KINDS = [
  'INDUCTION',
  'TRAINING',
  'LICENSE',
  'CERTIFICATE',
  'MEDICAL_FITNESS',
] as const

export const REQUIREMENT_SCOPE_TYPES = ['PERMIT_TYPE', 'ACTIVITY', 'JOB_TITLE', 'PROJECT', 'SITE'] as const

export const TRAINING_METHODS = [
  'CLASSROOM',
  'DIGITAL',
  'ON_THE_JOB',
  'DEMONSTRATION',
  'TOOLBOX',
  'OTHER',
] as const

export const TRAINING_ASSESSMENTS = ['PASS', 'FAIL', 'NOT_ASSESSED'] as const

type CredentialKind = (typeof CREDENTIAL_KINDS)[number]

export interface WorkerCredential {
  id: string
  kind: CredentialKind
  name: string
  referenceNumber: string | null
  /** What it makes the worker competent for. */
  activityKey: SafetyActivityKey | null
  issuer: string | null
  issuedAt: string | null
  expiresAt: string | null
  status: 'ACTIVE' | 'WITHDRAWN' | 'SUSPENDED' | 'REVOKED'
  /** The status, and of an active one how it stands today. */
  state: 'VALID' | 'EXPIRING' | 'EXPIRED' | 'WITHDRAWN' | 'SUSPENDED' | 'REVOKED'
  statusReason: string | null
  filePath: string | null
  recordedByName: string | null
  recordedAt: string
}

/** What a gap in competence does: it stops permits, or is only shown. */
type Effect = 'BLOCK' | 'ATTENTION'

export interface RequirementGap {
  requirementId: string
  titleAr: string
  titleEn: string
  effect: Effect
}

export interface Worker {
  id: string
  fullName: string
  workerCode: string | null
  nationalId: string | null
  jobTitle: string | null
  employerType: 'OWN' | 'CONTRACTOR'
  employerName: string | null
  contractorId: string | null
  projectId: string | null
  phone: string | null
  notes: string | null
  hazardousWork: boolean
  remoteArea: boolean
  status: 'ACTIVE' | 'INACTIVE'
  /** None for those who work for the organisation itself. */
  contractorStatus: string | null
  lastMedicalExam: { type: string; result: string; date: string } | null
  credentials: WorkerCredential[]
  requirementGaps: RequirementGap[]
  /** How many toolbox talks the worker heard. */
  toolboxTalks: number
  lastToolboxAt: string | null
}

export interface CompetencyRequirement {
  id: string
  titleAr: string
  titleEn: string
  scopeType: (typeof REQUIREMENT_SCOPE_TYPES)[number]
  /** A type of permit, an activity, a job title, or a project's or site's id. */
  scopeKey: string
  /** A project's or site's name. */
  scopeLabel: string | null
  credentialKind: CredentialKind | null
  activityKey: SafetyActivityKey | null
  nameMatch: string | null
  renewalMonths: number | null
  effect: Effect
  basis: string | null
  active: boolean
  workersMissing: number
}

export interface TrainingRecord {
  id: string
  title: string
  method: (typeof TRAINING_METHODS)[number]
  attendedOn: string
  provider: string | null
  instructor: string | null
  language: string | null
  score: string | null
  assessment: (typeof TRAINING_ASSESSMENTS)[number]
  requirementTitleAr: string | null
  requirementTitleEn: string | null
  /** The credential that the training issued. */
  credentialId: string | null
  filePath: string | null
}
