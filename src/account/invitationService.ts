/*
 * Redeems invitations through a backend function. The `unavailable` text is set once for the
 * service, the `refused` text with the call, and the caller gets the result to judge.
 */
import { backendService } from '@/core/backendService'

interface Redemption {
  email: string
  verificationCode: string
  newPassword: string
}

const backend = backendService({ unavailable: 'Invitation service unavailable.' })

class InvitationService {
  /** Opens the account that was created for an invited person. */
  redeemInvitation(request: Redemption) {
    return backend.invoke('redeem-site-safety-invitation', request, {
      refused: 'Unable to redeem this invitation.',
    })
  }
}

export const invitationService = new InvitationService()
