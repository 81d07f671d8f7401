/*
 * Defines the shape of SIF classifications and proposals, and reads, proposes and reviews them
 * through backend procedures. A proposal is made for a source, named by type and id, while a
 * review addresses the classification by its own id, so it has to be read first.
 */
import { backendService, nothing } from '@/core/backendService'

/**
 * The single source for both the type below and the choices in the proposal form, which appear in
 * this order. Each entry also needs a translation under involvement.
 */
export const CONTROL_INVOLVEMENTS = ['ABSENT', 'FAILED', 'DEGRADED', 'WORKED', 'NOT_APPLICABLE'] as const
export type ControlInvolvement = (typeof CONTROL_INVOLVEMENTS)[number]

export type SifSource = 'INCIDENT' | 'OBSERVATION'

/** From 0, no injury, to 5, fatal. */
export type Severity = 0 | 1 | 2 | 3 | 4 | 5

export interface SifClassification {
  id: string
  status: 'PROPOSED' | 'CONFIRMED' | 'REJECTED'
  sifPotential: boolean
  actualSeverity: Severity
  potentialSeverity: Severity
  materialUnwantedEvent: string
  criticalControlId: string | null
  criticalControlCode: string | null
  controlInvolvement: ControlInvolvement | null
  rationale: string
  proposedBy: string
  proposedByName: string
  proposedAt: string
  reviewedByName: string | null
  reviewedAt: string | null
  reviewNote: string | null
  policyVersion: string
}

/** As a form holds it: an empty text for none. */
export interface SifProposal {
  /**
   * Severities are text here but numbers in SifClassification, so the form converts them when it
   * starts from an existing record.
   */
  actualSeverity: string
  potentialSeverity: string
  sifPotential: boolean
  materialUnwantedEvent: string
  criticalControlId: string
  controlInvolvement: string
  rationale: string
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** How bad an incident or an observation could have been. */
class SifRepository {
  /**
   * The result may be null, so callers have to handle a source without a classification.
   */
  get(sourceType: SifSource, sourceId: string) {
    return backend.call<SifClassification | null>('get_norva_site_safety_sif', {
      p_source_type: sourceType,
      p_source_id: sourceId,
    })
  }

  /**
   * Sends the form's values as they are, empty texts and textual severities included; nothing is
   * converted on the way.
   */
  propose(sourceType: SifSource, sourceId: string, proposal: SifProposal) {
    return backend.callOnce(
      'propose_norva_site_safety_sif',
      { p_source_type: sourceType, p_source_id: sourceId, p_fields: proposal },
      { gives: nothing },
    )
  }

  review(id: string, decision: 'CONFIRM' | 'REJECT', note: string) {
    return backend.act('review_norva_site_safety_sif', { p_id: id, p_decision: decision, p_note: note })
  }
}

export const sifRepository = new SifRepository()
