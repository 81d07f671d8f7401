import { backendService } from '@/core/backendService'

export const REVIEW_DECISIONS = ['APPROVED', 'EDITED', 'REJECTED'] as const

/** Something that an AI model wrote, as the register lists it. */
export interface AiOutputRecord {
  id: string
  responseType: string
  provider: string
  model: string
  promptVersion: string
  validationStatus: string
  sourceCount: number
  safetyCritical: boolean
  reviewDecision?: (typeof REVIEW_DECISIONS)[number] | null
  reviewerName?: string | null
  reviewedAt?: string | null
  reviewNote?: string | null
  requestedByName: string
  createdAt?: string | null
  riskAssessmentId?: string | null
  excerpt: string
}

interface AiProvenanceRegister {
  records?: AiOutputRecord[]
  /** The activity that a reviewer must be competent for. */
  reviewerCompetency?: string | null
}

export interface AiSource {
  kind: string
  title?: string
  label?: string
  code?: string
  id?: string
  url?: string | null
  cited?: boolean
}

/** What an output was based on. */
export interface AiOutputEvidence {
  sources?: AiSource[]
  calculatorOutputs?: unknown[]
  toolCalls?: { tool: string; results?: string | number }[]
  validationNotes?: string[]
  context?: unknown
  rawOutput: string
}

export interface AiReview {
  decision: string
  final: string
  note: string
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

export const aiProvenanceService = {
  list: () => backend.call<AiProvenanceRegister>('list_norva_site_safety_ai_provenance'),

  /** The backend remembers who opened the sources: nobody reviews an output without. */
  open: (id: string) => backend.call<AiOutputEvidence>('open_norva_site_safety_ai_sources', { p_id: id }),

  review: (id: string, { decision, final, note }: AiReview) =>
    backend.act('review_norva_site_safety_ai_output', {
      p_id: id,
      p_decision: decision,
      p_final: final,
      p_note: note,
    }),

  setReviewerCompetency: (activity: string) =>
    backend.act('set_norva_site_safety_ai_reviewer_competency', { p_activity_key: activity }),
}
