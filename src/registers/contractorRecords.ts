/*
 * Holds the codes and record shapes for contractors, their papers and the summary of how they have
 * performed. The unions of statuses and document kinds are read off arrays, so a code added to an
 * array enters its type as well. `Contractor` is the register's entry with its documents, while
 * `ContractorProfile` is made up largely of counts, beside the reasons that keep a contractor from
 * working.
 */
import type { PermitType } from '@/work/permitTypes'

export const CONTRACTOR_STATUSES = ['ACTIVE', 'RESTRICTED', 'SUSPENDED', 'EXCLUDED', 'INACTIVE'] as const
export type ContractorStatus = (typeof CONTRACTOR_STATUSES)[number]

/** Papers that every contractor is expected to hold. */
export const REQUIRED_CONTRACTOR_DOCUMENT_KINDS = [
  'INSURANCE',
  'COMMERCIAL_REGISTER',
  'TAX_CARD',
  'HSE_PLAN',
] as const
/**
 * The required kinds are spread in first, so one added to them becomes a valid
 * `ContractorDocumentKind` without a change here.
 */
export const CONTRACTOR_DOCUMENT_KINDS = [
  ...REQUIRED_CONTRACTOR_DOCUMENT_KINDS,
  'COMPETENCE',
  'OTHER',
] as const
export type ContractorDocumentKind = (typeof CONTRACTOR_DOCUMENT_KINDS)[number]

export type DocumentState = 'VALID' | 'EXPIRING' | 'EXPIRED' | 'WITHDRAWN'

export interface ContractorDocument {
  id: string
  kind: ContractorDocumentKind
  name: string
  referenceNumber: string | null
  issuedAt: string | null
  expiresAt: string | null
  filePath: string | null
  /** Only `ACTIVE` ones count. */
  status: string
  /**
   * Delivered with the record and not worked out here from `expiresAt`; changing that date on an
   * object leaves this as it was.
   */
  state: DocumentState
}

export interface Contractor {
  id: string
  name: string
  contractorNumber: string | null
  trade: string | null
  contactName: string | null
  phone: string | null
  email: string | null
  notes: string | null
  status: ContractorStatus
  statusReason: string | null
  /** What a restricted one may still do. */
  restrictedPermitTypes: PermitType[] | null
  workers: number
  incidents: number
  documents: ContractorDocument[]
}

/** Why a contractor may not work: a code of what blocks permits, and what its sentence names. */
export interface ContractorIssue {
  code: string
  name?: string | null
  status?: string | null
  kind?: string | null
}

/**
 * An object type with a number under each given name: `Counts<'total' | 'open'>` is `{ total:
 * number; open: number }`. No key may be left out, so a count of nothing has to be 0.
 */
type Counts<Name extends string> = Record<Name, number>

/** A contractor's record with the organisation. */
export interface ContractorProfile {
  generatedAt: string
  eligibilityIssues: ContractorIssue[]
  prequalification: { status: string; score: number; maxScore: number; validUntil: string | null } | null
  documents: { kind: string; state: DocumentState; expiresAt: string | null }[]
  permits: Counts<'total' | 'last12Months' | 'active' | 'suspensions' | 'gasTestFailures' | 'cancelled'>
  incidents: Counts<'total' | 'last12Months' | 'nearMisses' | 'highPotential' | 'lostDays' | 'open'> & {
    /**
     * Keyed by any string, so guard a lookup: a classification that is absent gives undefined at
     * run time.
     */
    byClassification: Record<string, number>
  }
  observations: Counts<'total' | 'open' | 'stopWork' | 'highOrCritical' | 'goodPractice'> & {
    repeatCategories: { category: string; count: number }[]
  }
  correctiveActions: Counts<'total' | 'open' | 'overdue' | 'completedOnTime' | 'completed'>
  workers: Counts<'total' | 'withExpiredCredentials' | 'medicallyUnfit' | 'medicalOverdue'>
  equipment: Counts<'total' | 'notAvailable' | 'openFindings' | 'openHighFindings'>
  /**
   * The parentheses are needed: without them `[]` would bind to `Counts<…>` alone and not to the
   * whole site entry.
   */
  bySite: ({ projectId: string; projectName: string } & Counts<'permits' | 'incidents' | 'observations'>)[]
}
