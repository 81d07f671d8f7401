import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import { TextField } from '@/ui/TextField'
import { SuccessNote } from '../frame/SuccessNote'
import { passwordResetService } from '../passwordResetService'
import { useAccountForm } from './useAccountForm'
import type { ResetLink } from './useResetLink'

export function NewPasswordForm({ link }: { link: ResetLink }) {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  const [done, setDone] = useState(false)
  const { field, busy, error, handleSubmit } = useAccountForm(
    { newPassword: '', confirmPassword: '' },
    async ({ newPassword, confirmPassword }) => {
      if (newPassword !== confirmPassword) return t('resetPassword.mismatchError')
      const stored =
        (await link.isStillSignedIn()) && (await passwordResetService.completeReset(newPassword)).success
      if (!stored) return t('resetPassword.genericError')
      setDone(true)
      await navigate('/dashboard', { replace: true })
      return ''
    },
  )
  const fixed = busy || done || link.opening

  return (
    <form onSubmit={handleSubmit}>
      <TextField
        {...field('newPassword')}
        type="password"
        label={t('resetPassword.newPasswordLabel')}
        helperText={t('resetPassword.passwordHelper')}
        autoComplete="new-password"
        disabled={fixed}
      />
      <TextField
        {...field('confirmPassword')}
        type="password"
        label={t('resetPassword.confirmPasswordLabel')}
        autoComplete="new-password"
        disabled={fixed}
      />
      <ErrorMessage>{error}</ErrorMessage>
      {done && <SuccessNote>{t('resetPassword.successMessage')}</SuccessNote>}
      <Button type="submit" fullWidth loading={busy} disabled={fixed}>
        {t('resetPassword.submitAction')}
      </Button>
    </form>
  )
}
