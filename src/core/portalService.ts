import { backendService } from './backendService'

/** Who signs in for a contractor: these accounts see the contractor's portal and nothing else. */
export interface PortalIdentity {
  organizationId: string
  organizationName: string
  fullName: string
  contractorId: string
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class PortalService {
  /** Nobody, for staff and for accounts without either. */
  whoami() {
    return backend.call<PortalIdentity | null>('whoami_norva_site_safety_portal')
  }
}

export const portalService = new PortalService()
