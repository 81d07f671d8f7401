/*
 * Where a mailed reset link arrives: its state decides between the form for a new password and a
 * way to get another link. A link that is still being opened does not count as refused.
 */
import { useTranslation } from 'react-i18next'
import { NewPasswordForm } from './form/NewPasswordForm'
import { RefusedLink } from './form/RefusedLink'
import { useResetLink } from './form/useResetLink'
import { AuthLayout } from './frame/AuthLayout'
import { BackToLogin } from './frame/BackToLogin'

export function ResetPasswordPage() {
  const { t } = useTranslation('auth')
  const link = useResetLink()
  return (
    <AuthLayout
      title={t('resetPassword.title')}
      subtitle={t(link.refused ? 'resetPassword.refusedSubtitle' : 'resetPassword.subtitle')}
    >
      {link.refused ? <RefusedLink /> : <NewPasswordForm link={link} />}
      <BackToLogin />
    </AuthLayout>
  )
}
