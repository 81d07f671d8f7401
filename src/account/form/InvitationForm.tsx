import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import { TextField } from '@/ui/TextField'
import { invitationService } from '../invitationService'
import { useAccountForm } from './useAccountForm'

export function InvitationForm({ onRedeemed }: { onRedeemed: () => void }) {
  const { t } = useTranslation(['people', 'auth'])
  const { field, busy, error, handleSubmit } = useAccountForm(
    { email: '', verificationCode: '', newPassword: '', confirmNewPassword: '' },
    async ({ email, verificationCode, newPassword, confirmNewPassword }) => {
      if (newPassword !== confirmNewPassword) return t('auth:resetPassword.mismatchError')
      const { success, message } = await invitationService.redeemInvitation({
        email: email.trim(),
        verificationCode: verificationCode.trim(),
        newPassword,
      })
      if (!success) return message || t('acceptInvitationGenericError')
      onRedeemed()
      return ''
    },
  )

  return (
    <form onSubmit={handleSubmit}>
      <TextField {...field('email')} type="email" label={t('emailLabel')} autoComplete="email" />
      <TextField
        {...field('verificationCode')}
        label={t('verificationCodeLabel')}
        autoComplete="one-time-code"
      />
      <TextField
        {...field('newPassword')}
        type="password"
        label={t('newPasswordLabel')}
        autoComplete="new-password"
      />
      <TextField
        {...field('confirmNewPassword')}
        type="password"
        label={t('confirmNewPasswordLabel')}
        autoComplete="new-password"
      />
      <ErrorMessage>{error}</ErrorMessage>
      <Button type="submit" fullWidth loading={busy}>
        {t('acceptInvitationAction')}
      </Button>
    </form>
  )
}
