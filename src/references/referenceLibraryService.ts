import { nothing } from '@/core/backendService'
import { textIn } from '@/core/translations'
import {
  getAuditTrail,
  getCountryPackSummary,
  getReference,
  getSourceFiles,
  library,
  listReferences,
  listReviewQueue,
  listSupersedeCandidates,
} from './library/readReferences'
import type {
  CountryProfile,
  CountrySource,
  NewCountrySourceInput,
  NewReferenceInput,
  ReferenceRecord,
} from './library/records'
import { extractSourceFile, getSourceFileSignedUrl, uploadSourceFile } from './library/sourceFiles'
import type { ReferenceStatus } from './referenceCodes'

export type * from './library/records'

/** A reference's words in the reader's language, as far as they are known in it. */
export function localizeReference(
  reference: Pick<
    ReferenceRecord,
    | 'title'
    | 'titleAr'
    | 'issuingOrganization'
    | 'issuingOrganizationAr'
    | 'applicability'
    | 'applicabilityAr'
  >,
  language: string,
) {
  const { title, issuingOrganization, applicability } = reference
  return {
    title: textIn(language, title, reference.titleAr),
    issuingOrganization: textIn(language, issuingOrganization, reference.issuingOrganizationAr),
    applicability: textIn(language, applicability, reference.applicabilityAr),
  }
}

const SOURCE_COLUMNS = `id, countryCode:country_code, authority, sourceName:source_name, sourceUrl:source_url,
  sourceType:source_type, jurisdiction, isActive:is_active, retrievalStatus:retrieval_status,
  lastCheckedAt:last_checked_at, lastRetrievedAt:last_retrieved_at, notes, notesAr:notes_ar,
  authorityAr:authority_ar, createdAt:created_at`

/** The laws, standards and own documents that govern an organisation's work, and where official texts are found. */
class ReferenceLibraryRepository {
  readonly listReferences = listReferences
  readonly listReviewQueue = listReviewQueue
  readonly getReference = getReference
  readonly getSourceFiles = getSourceFiles
  readonly extractSourceFile = extractSourceFile
  readonly getAuditTrail = getAuditTrail
  readonly uploadSourceFile = uploadSourceFile
  readonly getSourceFileSignedUrl = getSourceFileSignedUrl
  readonly listSupersedeCandidates = listSupersedeCandidates
  readonly getCountryPackSummary = getCountryPackSummary

  /** Adds a draft to the organisation's library, and answers its id. */
  createReference(reference: NewReferenceInput) {
    return library.call(
      'create_norva_site_safety_reference',
      {
        p_reference_type: reference.referenceType,
        p_title: reference.title,
        p_issuing_organization: reference.issuingOrganization,
        p_country_code: reference.countryCode || null,
        p_activity_key: reference.activityKey || null,
        p_jurisdiction: reference.jurisdiction || null,
        p_version: reference.version || null,
        p_effective_date: reference.effectiveDate || null,
        p_expiry_date: reference.expiryDate || null,
        p_source_file_url: reference.sourceFileUrl || null,
        p_applicability: reference.applicability || null,
        p_binding_level: reference.bindingLevel || null,
        p_organization_scoped: true,
      },
      {
        unconfirmed: 'Unable to create this reference.',
        gives: ({ referenceId }: { referenceId: string }) => referenceId,
      },
    )
  }

  submitForReview(referenceId: string) {
    return library.call(
      'submit_norva_site_safety_reference_for_review',
      { p_reference_id: referenceId },
      { unconfirmed: 'Unable to submit this reference for review.', gives: nothing },
    )
  }

  review(referenceId: string, decision: 'APPROVED' | 'REJECTED', rejectionReason?: string) {
    return library.call(
      'review_norva_site_safety_reference',
      { p_reference_id: referenceId, p_decision: decision, p_rejection_reason: rejectionReason ?? null },
      {
        unconfirmed: 'Unable to record this decision.',
        gives: ({ newStatus }: { newStatus: ReferenceStatus }) => newStatus,
      },
    )
  }

  supersede(replacedId: string, replacingId: string, reason: string) {
    return library.call(
      'supersede_norva_site_safety_reference',
      { p_old_reference_id: replacedId, p_new_reference_id: replacingId, p_reason: reason },
      { unconfirmed: 'Unable to supersede this reference.', gives: nothing },
    )
  }

  /** Newest first, of one country or of all. */
  listCountrySources(countryCode?: string) {
    return library.ask<CountrySource[]>((client) =>
      client
        .from('safety_country_source_registry')
        .select(SOURCE_COLUMNS)
        .match(countryCode ? { country_code: countryCode } : {})
        .order('created_at', { ascending: false }),
    )
  }

  createCountrySource(source: NewCountrySourceInput) {
    return library.call(
      'create_norva_site_safety_country_source',
      {
        p_country_code: source.countryCode || null,
        p_authority: source.authority,
        p_source_name: source.sourceName,
        p_source_url: source.sourceUrl,
        p_source_type: source.sourceType,
        p_jurisdiction: source.jurisdiction || null,
        p_notes: source.notes || null,
      },
      { unconfirmed: 'Unable to add this source.', gives: nothing },
    )
  }

  listCountries() {
    return library.ask<CountryProfile[]>((client) =>
      client.from('safety_country_profiles').select('countryCode:country_code, name').order('name'),
    )
  }
}

export const referenceLibraryService = new ReferenceLibraryRepository()
