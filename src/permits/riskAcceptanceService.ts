import { backendService, nothing } from '@/core/backendService'

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class RiskAcceptanceService {
  request(permitId: string, fields: object) {
    return backend.callOnce(
      'request_norva_site_safety_risk_acceptance',
      { p_permit_id: permitId, p_fields: fields },
      { gives: nothing },
    )
  }

  decide(id: string, decision: 'APPROVE' | 'REJECT' | 'WITHDRAW', note: string) {
    return backend.call(
      'decide_norva_site_safety_risk_acceptance',
      { p_id: id, p_decision: decision, p_note: note },
      { gives: nothing },
    )
  }
}

export const riskAcceptanceService = new RiskAcceptanceService()
