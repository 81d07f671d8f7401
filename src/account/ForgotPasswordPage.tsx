/*
 * Asks for a password reset mail and, once the request has succeeded, shows a note in place of the
 * form. The form hook holds the typed address and runs the request; this page only keeps whether
 * it is done. A failed request leaves the form open for another try.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { TextField } from '@/ui/TextField'
import { AccountForm } from './form/AccountForm'
import { useAccountForm } from './form/useAccountForm'
import { AuthLayout } from './frame/AuthLayout'
import { BackToLogin } from './frame/BackToLogin'
import { SuccessNote } from './frame/SuccessNote'
import { passwordResetService } from './passwordResetService'

export function ForgotPasswordPage() {
  const { t } = useTranslation('auth')
  const [done, setDone] = useState(false)
  // What this returns is the error to show, and '' means none. Blanks around the address are cut
  // off before it is sent.
  const form = useAccountForm({ email: '' }, async ({ email }) => {
    const { success } = await passwordResetService.requestReset(email.trim())
    setDone(success)
    return success ? '' : t('forgotPassword.genericError')
  })

  return (
    <AuthLayout title={t('forgotPassword.title')} subtitle={t('forgotPassword.subtitle')}>
      {done ? (
        <SuccessNote>{t('forgotPassword.successMessage')}</SuccessNote>
      ) : (
        <AccountForm form={form} submitLabel={t('forgotPassword.submitAction')}>
          <TextField
            {...form.field('email')}
            type="email"
            label={t('login.emailLabel')}
            autoComplete="email"
          />
        </AccountForm>
      )}
      <BackToLogin />
    </AuthLayout>
  )
}
