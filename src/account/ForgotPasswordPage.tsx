import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import { TextField } from '@/ui/TextField'
import { useAccountForm } from './form/useAccountForm'
import { AuthLayout } from './frame/AuthLayout'
import { BackToLogin } from './frame/BackToLogin'
import { SuccessNote } from './frame/SuccessNote'
import { passwordResetService } from './passwordResetService'

export function ForgotPasswordPage() {
  const { t } = useTranslation('auth')
  const [done, setDone] = useState(false)
  const { field, busy, error, handleSubmit } = useAccountForm({ email: '' }, async ({ email }) => {
    const { success } = await passwordResetService.requestReset(email.trim())
    setDone(success)
    return success ? '' : t('forgotPassword.genericError')
  })

  return (
    <AuthLayout title={t('forgotPassword.title')} subtitle={t('forgotPassword.subtitle')}>
      {done ? (
        <SuccessNote>{t('forgotPassword.successMessage')}</SuccessNote>
      ) : (
        <form onSubmit={handleSubmit}>
          <TextField {...field('email')} type="email" label={t('login.emailLabel')} autoComplete="email" />
          <ErrorMessage>{error}</ErrorMessage>
          <Button type="submit" fullWidth loading={busy}>
            {t('forgotPassword.submitAction')}
          </Button>
        </form>
      )}
      <BackToLogin />
    </AuthLayout>
  )
}
