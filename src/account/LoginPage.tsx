import { useTranslation } from 'react-i18next'
import { Navigate, useLocation, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { authService } from '@/core/authService'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import { Divider } from '@/ui/Divider'
import { TextField } from '@/ui/TextField'
import { useAccountForm } from './form/useAccountForm'
import { AuthLayout } from './frame/AuthLayout'

/** Only a path of this application is followed, never another site's address. */
const returnTarget = (from: unknown) =>
  typeof from === 'string' && from.startsWith('/') && !from.startsWith('//') ? from : '/dashboard'

export function LoginPage() {
  const { t } = useTranslation('auth')
  const { loading, isAuthenticated } = useAuth()
  const { state } = useLocation()
  const navigate = useNavigate()
  const { field, busy, error, handleSubmit } = useAccountForm(
    { email: '', password: '' },
    async ({ email, password }) => {
      const { success, message } = await authService.signIn(email.trim(), password)
      return success ? '' : message || t('login.genericError')
    },
  )

  if (!loading && isAuthenticated) return <Navigate to={returnTarget(state?.from)} replace />

  return (
    <AuthLayout title={t('login.title')} subtitle={t('login.subtitle')}>
      <form onSubmit={handleSubmit}>
        <TextField {...field('email')} type="email" label={t('login.emailLabel')} autoComplete="email" />
        <TextField
          {...field('password')}
          type="password"
          label={t('login.passwordLabel')}
          autoComplete="current-password"
        />
        <Button variant="ghost" size="sm" onClick={() => navigate('/forgot-password')}>
          {t('login.forgotPassword')}
        </Button>
        <ErrorMessage>{error}</ErrorMessage>
        <Button type="submit" fullWidth loading={busy}>
          {t('login.submitAction')}
        </Button>
      </form>
      <Divider label={t('login.orDivider')} />
      <Button variant="ghost" fullWidth onClick={() => navigate('/accept-invitation')}>
        {t('login.activateAccount')}
      </Button>
    </AuthLayout>
  )
}
