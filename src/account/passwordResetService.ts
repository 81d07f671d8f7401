import { backendService, nothing } from '@/core/backendService'
import { publicOrigin } from '@/core/publicOrigin'

const backend = backendService({ unavailable: 'Password reset service unavailable.' })

class PasswordResetService {
  /** Has a link mailed that leads back to the page where a new password is chosen. */
  requestReset(email: string) {
    const origin = publicOrigin()
    // A mail is often read on another device, and no browser opens the inside of a phone's shell.
    const redirectTo = origin && `${origin}/reset-password`
    return backend.ask(({ auth }) => auth.resetPasswordForEmail(email, { redirectTo }), { gives: nothing })
  }

  /** Stores the password for whoever is signed in. */
  completeReset(newPassword: string) {
    return backend.ask(({ auth }) => auth.updateUser({ password: newPassword }), { gives: nothing })
  }
}

export const passwordResetService = new PasswordResetService()
