import { backendService, nothing } from '@/core/backendService'

export interface PermitExtras {
  checkins: { status: 'OK' | 'HELP'; at: string; by: string; note: string | null }[]
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** What is kept beside a permit. */
class PermitExtrasService {
  read(permitId: string) {
    return backend.call<PermitExtras>('get_norva_site_safety_permit_extras', { p_permit_id: permitId })
  }

  checkIn(permitId: string, status: 'OK' | 'HELP', note: string) {
    return backend.call(
      'check_in_norva_site_safety_lone_worker',
      { p_permit_id: permitId, p_status: status, p_note: note },
      { gives: nothing },
    )
  }
}

export const permitExtrasService = new PermitExtrasService()
