/*
 * Lets an invited person activate their account with the mailed address, a code and a password of
 * their own. `useAccountForm` holds the values and runs the function given here, whose answer it
 * shows as the error.
 */
import { useTranslation } from 'react-i18next'
import { TextField } from '@/ui/TextField'
import { invitationService } from '../invitationService'
import { AccountForm } from './AccountForm'
import { useAccountForm } from './useAccountForm'

export function InvitationForm({ onRedeemed }: { onRedeemed: () => void }) {
  const { t } = useTranslation(['people', 'auth'])
  const form = useAccountForm(
    { email: '', verificationCode: '', newPassword: '', confirmNewPassword: '' },
    async ({ email, verificationCode, newPassword, confirmNewPassword }) => {
      // Compared before anything is sent, so a typing mistake costs no request.
      if (newPassword !== confirmNewPassword) return t('auth:resetPassword.mismatchError')
      // Spaces around the address and the code come from pasting and are cut; the password goes
      // out exactly as typed.
      const { success, message } = await invitationService.redeemInvitation({
        email: email.trim(),
        verificationCode: verificationCode.trim(),
        newPassword,
      })
      if (!success) return message || t('acceptInvitationGenericError')
      onRedeemed()
      // The empty text means success: the form then shows no error.
      return ''
    },
  )

  return (
    <AccountForm form={form} submitLabel={t('acceptInvitationAction')}>
      <TextField {...form.field('email')} type="email" label={t('emailLabel')} autoComplete="email" />
      <TextField {...form.field('verificationCode')} label={t('verificationCodeLabel')} />
      <TextField
        {...form.field('newPassword')}
        type="password"
        label={t('newPasswordLabel')}
        helperText={t('auth:resetPassword.passwordHelper')}
        autoComplete="new-password"
      />
      <TextField
        {...form.field('confirmNewPassword')}
        type="password"
        label={t('confirmNewPasswordLabel')}
        autoComplete="new-password"
      />
    </AccountForm>
  )
}
