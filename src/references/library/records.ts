import type { SafetyActivityKey } from '@/work/activities'
import type {
  BindingLevel,
  CountrySourceType,
  ExtractionStatus,
  ReferenceStatus,
  ReferenceType,
} from './referenceCodes'

export interface ReferenceRecord {
  id: string
  /** Null for a global reference, which every organisation sees and none changes. */
  organizationId: string | null
  referenceType: ReferenceType
  title: string
  titleAr: string | null
  issuingOrganization: string
  issuingOrganizationAr: string | null
  applicability: string | null
  applicabilityAr: string | null
  countryCode: string | null
  activityKey: SafetyActivityKey | null
  jurisdiction: string | null
  /** As its issuer writes it: an edition, a year. */
  version: string | null
  effectiveDate: string | null
  expiryDate: string | null
  status: ReferenceStatus
  /** An address, or words that say where the source lies. */
  sourceFileUrl: string | null
  bindingLevel: BindingLevel | null
  authorityPrecedence: number | null
  /** Null for what a model has proposed, and for a global reference. */
  createdBy: string | null
  reviewedBy: string | null
  reviewedAt: string | null
  approvedBy: string | null
  approvedAt: string | null
  rejectionReason: string | null
  supersedesId: string | null
  supersededById: string | null
  createdAt: string
  updatedAt: string
}

export interface ReferenceSourceFile {
  id: string
  storagePath: string
  sourceUrl: string | null
  /** Its content type. */
  fileType: string
  fileSize: number
  checksumSha256: string | null
  uploadedAt: string
  extractionStatus: ExtractionStatus
  extractedText: string | null
  extractionError: string | null
  extractedAt: string | null
}

export interface ReferenceAuditEntry {
  id: number
  action: string
  actorUserId: string | null
  actorName: string | null
  beforeState: unknown
  afterState: unknown
  createdAt: string
}

export interface CountrySource {
  id: string
  /** Null for an international source. */
  countryCode: string | null
  authority: string
  authorityAr: string | null
  sourceName: string
  sourceUrl: string
  sourceType: CountrySourceType
  jurisdiction: string | null
  isActive: boolean
  retrievalStatus: string
  lastCheckedAt: string | null
  lastRetrievedAt: string | null
  notes: string | null
  notesAr: string | null
  createdAt: string
}

export interface CountryProfile {
  countryCode: string
  name: string
}

export interface CountryPackSummary {
  /** Only statuses that occur. */
  referenceCountsByStatus: Partial<Record<string, number>>
  sourceCount: number
}

/** What is empty filters nothing. */
export interface ReferenceFilter {
  countryCode?: string
  activityKey?: string
  referenceType?: string
  status?: string
}

export type NewReferenceInput = Pick<ReferenceRecord, 'referenceType' | 'title' | 'issuingOrganization'> &
  Partial<
    Record<
      | 'countryCode'
      | 'activityKey'
      | 'jurisdiction'
      | 'version'
      | 'effectiveDate'
      | 'expiryDate'
      | 'sourceFileUrl'
      | 'applicability'
      | 'bindingLevel',
      string
    >
  >

export type NewCountrySourceInput = Pick<
  CountrySource,
  'countryCode' | 'authority' | 'sourceName' | 'sourceUrl' | 'sourceType'
> & { jurisdiction?: string; notes?: string }

export interface SupersedeCandidate {
  id: string
  title: string
}

export interface ExtractionOutcome {
  extractionStatus: ExtractionStatus
  message: string
  /** Only of a long file that goes on. */
  pagesRead?: number
  pages?: number
}
