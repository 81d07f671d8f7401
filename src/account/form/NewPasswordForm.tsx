/*
 * Takes the new password for an opened reset link, signs in through that link, stores the password
 * and goes on to the dashboard. A failure comes back as text for `AccountForm` to show.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { TextField } from '@/ui/TextField'
import { SuccessNote } from '../frame/SuccessNote'
import { passwordResetService } from '../passwordResetService'
import { AccountForm } from './AccountForm'
import { useAccountForm } from './useAccountForm'
import type { ResetLink } from './useResetLink'

export function NewPasswordForm({ link }: { link: ResetLink }) {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  const [done, setDone] = useState(false)
  const form = useAccountForm(
    { newPassword: '', confirmPassword: '' },
    async ({ newPassword, confirmPassword }) => {
      if (newPassword !== confirmPassword) return t('resetPassword.mismatchError')
      // The order matters: `completeReset` changes the password of whoever is signed in, so it
      // must not run unless `signIn` has confirmed the link's account. If only the storing fails,
      // the next try finds that account signed in and does not redeem the link again.
      const isStored =
        (await link.signIn()) && (await passwordResetService.completeReset(newPassword)).success
      if (!isStored) return t('resetPassword.genericError')
      setDone(true)
      await navigate('/dashboard', { replace: true })
      return ''
    },
  )
  // Stands after the spread of `form.field` and replaces its `disabled`, so `form.busy` has to be
  // part of it.
  const isClosed = form.busy || done || link.opening

  return (
    <AccountForm form={form} submitLabel={t('resetPassword.submitAction')} disabled={isClosed}>
      <TextField
        {...form.field('newPassword')}
        type="password"
        label={t('resetPassword.newPasswordLabel')}
        helperText={t('resetPassword.passwordHelper')}
        autoComplete="new-password"
        disabled={isClosed}
      />
      <TextField
        {...form.field('confirmPassword')}
        type="password"
        label={t('resetPassword.confirmPasswordLabel')}
        autoComplete="new-password"
        disabled={isClosed}
      />
      {done && <SuccessNote>{t('resetPassword.successMessage')}</SuccessNote>}
    </AccountForm>
  )
}
