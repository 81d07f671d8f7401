import { backendService } from '@/core/backendService'

export const PREQUALIFICATION_ANSWERS = ['YES', 'PARTIAL', 'NO'] as const
export type PrequalificationAnswer = (typeof PREQUALIFICATION_ANSWERS)[number]

/** By the question's key. */
export type PrequalificationAnswers = Record<string, PrequalificationAnswer>

export interface PrequalificationQuestion {
  key: string
  questionEn: string
  questionAr: string
}

export interface Prequalification {
  id: string
  status: 'SUBMITTED' | 'APPROVED' | 'REJECTED'
  score: number
  maxScore: number
  validUntil: string | null
  decisionNote: string | null
}

export interface LinkedContractor {
  id: string
  workers: number
  equipment: number
  prequalification: Prequalification | null
}

export interface ContractorLinks {
  contractors: LinkedContractor[]
  questions: PrequalificationQuestion[]
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class HseRegistersService {
  contractorLinks() {
    return backend.call<ContractorLinks>('get_norva_site_safety_contractor_links')
  }

  submitPrequalification(contractorId: string, answers: PrequalificationAnswers) {
    return backend.call('submit_norva_site_safety_prequalification', {
      p_contractor_id: contractorId,
      p_answers: answers,
    })
  }

  decidePrequalification(id: string, decision: 'APPROVED' | 'REJECTED', note: string | null = null) {
    return backend.call('decide_norva_site_safety_prequalification', {
      p_id: id,
      p_decision: decision,
      p_note: note,
      p_valid_until: null,
    })
  }
}

export const hseRegistersService = new HseRegistersService()
