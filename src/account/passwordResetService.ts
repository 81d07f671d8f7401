import { backendService } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'

const backend = backendService({ unavailable: 'Password reset service unavailable.' })

const settle = ({ error }: { error: Error | null }) => (error ? fail(error.message) : ok())

class PasswordResetService {
  /** Has a link mailed that leads back to the page where a new password is chosen. */
  requestReset(email: string): Promise<ServiceResult> {
    const redirectTo = `${window.location.origin}/reset-password`
    return backend.attempt(async ({ auth }) =>
      settle(await auth.resetPasswordForEmail(email, { redirectTo })),
    )
  }

  /** Stores the password for whoever is signed in. */
  completeReset(newPassword: string): Promise<ServiceResult> {
    return backend.attempt(async ({ auth }) => settle(await auth.updateUser({ password: newPassword })))
  }
}

export const passwordResetService = new PasswordResetService()
