import { backendService } from './backendService'

/** Who signs in for a contractor: these accounts see the contractor's portal and nothing else. */
export interface PortalIdentity {
  organizationId: string
  organizationName: string
  fullName: string
  contractorId: string
}

export interface InvitationOutcome {
  emailSent: boolean
  emailError: string | null
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const inviting = backendService({
  unavailable: 'Invitation failed.',
  unconfirmed: 'Invitation failed.',
  dropsStage: true,
})

class PortalService {
  /** Null for staff, and for accounts that belong to nobody. */
  whoami() {
    return backend.call<PortalIdentity | null>('whoami_norva_site_safety_portal')
  }

  /** Gives somebody of a contractor an account for its portal. */
  invite(contractorId: string, email: string, fullName: string) {
    return inviting.invoke<InvitationOutcome, InvitationOutcome>(
      'invite-site-safety-user',
      { kind: 'contractor', contractorId, email, fullName },
      {
        gives: (outcome) => ({
          emailSent: Boolean(outcome?.emailSent),
          emailError: outcome?.emailError ?? null,
        }),
      },
    )
  }
}

export const portalService = new PortalService()
