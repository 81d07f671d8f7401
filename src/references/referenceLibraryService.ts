import { textIn } from '@/core/translations'
import {
  createCountrySource,
  getCountryPackSummary,
  listCountries,
  listCountrySources,
} from './countries/countrySources'
import { library } from './library/backend'
import {
  getAuditTrail,
  getReference,
  getSourceFiles,
  listReferences,
  listReviewQueue,
  listSupersedeCandidates,
} from './library/readReferences'
import type { NewReferenceInput, ReferenceRecord } from './library/records'
import { extractSourceFile, getSourceFileSignedUrl, uploadSourceFile } from './library/sourceFiles'
import type { ReferenceStatus } from './library/referenceCodes'

export type * from './library/records'

/** A reference's words in the reader's language, as far as they are known in it. */
export function localizeReference(reference: ReferenceRecord, language: string) {
  const { title, issuingOrganization, applicability } = reference
  return {
    title: textIn(language, title, reference.titleAr),
    issuingOrganization: textIn(language, issuingOrganization, reference.issuingOrganizationAr),
    applicability: textIn(language, applicability, reference.applicabilityAr),
  }
}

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
  readonly listCountrySources = listCountrySources
  readonly createCountrySource = createCountrySource
  readonly listCountries = listCountries
  readonly getCountryPackSummary = getCountryPackSummary

  /** Adds a draft to the organisation's library, and answers its id. */
  createReference(reference: NewReferenceInput) {
    return library.callOnce(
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
    return library.act(
      'submit_norva_site_safety_reference_for_review',
      { p_reference_id: referenceId },
      { unconfirmed: 'Unable to submit this reference for review.' },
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
    return library.act(
      'supersede_norva_site_safety_reference',
      { p_old_reference_id: replacedId, p_new_reference_id: replacingId, p_reason: reason },
      { unconfirmed: 'Unable to supersede this reference.' },
    )
  }
}

export const referenceLibraryService = new ReferenceLibraryRepository()
