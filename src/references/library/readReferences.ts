/*
 * Reads references, their source files and their audit trail from the database. Each function
 * describes its query to library, which runs it and answers with a result whose success must be
 * checked before its data is used. The column lists rename database columns to the field names of
 * the record types, so the rows need no further mapping. Only the audit trail takes a second step,
 * in which user ids are matched with names.
 */
import { lookUpPeople } from '@/core/lookUp'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { library } from './backend'
import type {
  ReferenceAuditEntry,
  ReferenceFilter,
  ReferenceRecord,
  ReferenceSourceFile,
  SupersedeCandidate,
} from './records'

const REFERENCES = 'safety_requirements'

/**
 * Each pair is the field name, a colon and the column name. A new field of ReferenceRecord has to
 * be added here too, or it stays undefined at runtime although the type promises it.
 */
const REFERENCE_COLUMNS = `id, organizationId:organization_id, referenceType:reference_type, title,
  titleAr:title_ar, issuingOrganization:issuing_organization, issuingOrganizationAr:issuing_organization_ar,
  applicabilityAr:applicability_ar, countryCode:country_code, activityKey:activity_key, jurisdiction, version,
  effectiveDate:effective_date, expiryDate:expiry_date, status, sourceFileUrl:source_file_url, applicability,
  bindingLevel:binding_level, authorityPrecedence:authority_precedence, createdBy:created_by,
  reviewedBy:reviewed_by, reviewedAt:reviewed_at, approvedBy:approved_by, approvedAt:approved_at, rejectionReason:rejection_reason,
  supersedesId:supersedes_id, supersededById:superseded_by_id, createdAt:created_at, updatedAt:updated_at`

const FILE_COLUMNS = `id, storagePath:storage_path, sourceUrl:source_url, fileType:file_type, fileSize:file_size,
  checksumSha256:checksum_sha256, uploadedAt:uploaded_at, extractionStatus:extraction_status,
  extractedText:extracted_text, extractionError:extraction_error, extractedAt:extracted_at`

const AUDIT_COLUMNS = `id, action, actorUserId:actor_user_id, beforeState:before_state, afterState:after_state,
  createdAt:created_at`

/**
 * Drops the conditions that are undefined or empty, which would otherwise be compared with the
 * column. With a country and no status only the country remains; with nothing given the object is
 * empty and the list is not narrowed.
 */
const given = (filter: Record<string, string | undefined>) =>
  Object.fromEntries(Object.entries(filter).filter(([, value]) => value))

export const listReferences = (filter: ReferenceFilter = {}) =>
  library.list<ReferenceRecord>((client) =>
    client
      .from(REFERENCES)
      .select(REFERENCE_COLUMNS)
      .match(
        given({
          country_code: filter.countryCode,
          activity_key: filter.activityKey,
          reference_type: filter.referenceType,
          status: filter.status,
        }),
      )
      .order('created_at', { ascending: false }),
  )

/** Whoever has waited longest comes first. */
export const listReviewQueue = () =>
  library.list<ReferenceRecord>((client) =>
    client.from(REFERENCES).select(REFERENCE_COLUMNS).eq('status', 'UNDER_REVIEW').order('updated_at'),
  )

export async function getReference(referenceId: string) {
  // maybeSingle answers with null instead of an error when no row has this id, which lets a
  // missing reference be told apart from a failed request.
  const found = await library.ask<ReferenceRecord | null>((client) =>
    client.from(REFERENCES).select(REFERENCE_COLUMNS).eq('id', referenceId).maybeSingle(),
  )
  if (!found.success) return found
  // A missing row becomes a failure, so a successful result always holds a record.
  return found.data ? ok(found.data) : fail('Reference not found.')
}

/** What may take the place of this reference. */
export const listSupersedeCandidates = (referenceId: string) =>
  library.list<SupersedeCandidate>((client) =>
    client
      .from(REFERENCES)
      .select('id, title')
      .eq('status', 'APPROVED_ACTIVE')
      .neq('id', referenceId)
      .order('title'),
  )

/** Newest first. */
export const getSourceFiles = (referenceId: string) =>
  library.ask<ReferenceSourceFile[]>((client) =>
    client
      .from('safety_reference_source_files')
      .select(FILE_COLUMNS)
      .eq('reference_id', referenceId)
      .order('uploaded_at', { ascending: false }),
  )

/** What became of a reference, oldest first. Without the names of those who did it, it is still worth showing. */
export async function getAuditTrail(referenceId: string): Promise<ServiceResult<ReferenceAuditEntry[]>> {
  // The log stores user ids only, so actorName is left out of the type until it is added below.
  const log = await library.ask<Omit<ReferenceAuditEntry, 'actorName'>[]>((client) =>
    client
      .from('safety_reference_audit_log')
      .select(AUDIT_COLUMNS)
      .eq('reference_id', referenceId)
      .order('created_at'),
  )
  if (!log.success) return log
  // Runs after the log because it needs the ids found there. Its success is not checked: if it
  // brings no data, the entries are returned all the same.
  const people = await lookUpPeople(
    library,
    log.data.map(({ actorUserId }) => actorUserId),
  )
  // The name is null when the lookup brought no data, when the person is not among those found, or
  // when no full name is known.
  return ok(
    log.data.map((entry) => ({ ...entry, actorName: people.data?.get(entry.actorUserId)?.fullName ?? null })),
  )
}
