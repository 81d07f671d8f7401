/*
 * Wraps three backend calls about AI readings of contractors' documents: listing one contractor's
 * readings, starting a check of one document, and recording a decision on a reading. The check is
 * started with the id of a document, whereas the decision takes the id of an extraction, so the
 * two ids are not interchangeable.
 */
import { backendService, listOf, nothing } from '@/core/backendService'

export const CHECK_DECISIONS = ['CONFIRMED', 'DISCREPANCY', 'REJECTED'] as const

export const EXTRACTED_FIELDS = [
  'holderName',
  'issuer',
  'referenceNumber',
  'issueDate',
  'expiryDate',
] as const

/** What an AI provider read in a document, beside what the register says. */
export interface DocumentExtraction {
  id: string
  /**
   * A decision doubles as the status, so a reading is either still pending or carries one of the
   * three outcomes.
   */
  status: 'PENDING_REVIEW' | (typeof CHECK_DECISIONS)[number]
  documentName: string
  createdAt: string
  extracted: Partial<Record<(typeof EXTRACTED_FIELDS)[number], string | null>>
  /**
   * Either side may be null, so a finding can also tell of a value that one of the two lacks.
   */
  findings: { rule: string; document: string | null; registered: string | null }[]
  reviewerName: string | null
  reviewNote: string | null
}

const backend = backendService({ unavailable: '', dropsStage: true })

export const documentChecks = {
  list: (contractorId: string) =>
    backend.call(
      'list_norva_site_safety_document_extractions',
      { p_contractor_id: contractorId },
      { gives: listOf<DocumentExtraction> },
    ),

  run: (documentId: string) =>
    backend.invoke('verify-contractor-document', { documentId }, { unconfirmed: '', gives: nothing }),

  review: (id: string, decision: string, note: string) =>
    backend.act('review_norva_site_safety_document_extraction', {
      p_id: id,
      p_decision: decision,
      p_note: note,
    }),
}
