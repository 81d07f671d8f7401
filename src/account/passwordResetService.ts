import { backendService, nothing } from '@/core/backendService'

const backend = backendService({ unavailable: 'Password reset service unavailable.' })

class PasswordResetService {
  /** Has a link mailed that leads back to the page where a new password is chosen. */
  requestReset(email: string) {
    const redirectTo = `${window.location.origin}/reset-password`
    return backend.ask(({ auth }) => auth.resetPasswordForEmail(email, { redirectTo }), { gives: nothing })
  }

  /** Stores the password for whoever is signed in. */
  completeReset(newPassword: string) {
    return backend.ask(({ auth }) => auth.updateUser({ password: newPassword }), { gives: nothing })
  }
}

export const passwordResetService = new PasswordResetService()
