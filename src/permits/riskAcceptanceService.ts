/*
 * Passes a risk acceptance request, and later the decision on it, to two named backend actions,
 * and keeps no state between the calls.
 */
import { backendService } from '@/core/backendService'
import { now } from '@/core/clock'
import { sendOnce } from '@/core/sendOnce'

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class RiskAcceptanceService {
  /** It holds from now on, which is another moment when it is sent again. */
  request(permitId: string, fields: object) {
    // The time is read inside the callback, so it is no part of the values given to sendOnce,
    // which would otherwise differ at every attempt.
    return sendOnce('risk acceptance', [permitId, fields], (clientCaptureId) =>
      backend.act('request_norva_site_safety_risk_acceptance', {
        p_permit_id: permitId,
        p_fields: { ...fields, effectiveFrom: new Date(now()).toISOString(), clientCaptureId },
      }),
    )
  }

  decide(id: string, decision: 'APPROVE' | 'REJECT' | 'WITHDRAW', note: string) {
    return backend.act('decide_norva_site_safety_risk_acceptance', {
      p_id: id,
      p_decision: decision,
      p_note: note,
    })
  }
}

export const riskAcceptanceService = new RiskAcceptanceService()
