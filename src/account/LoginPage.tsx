/*
 * Signs somebody in with email and password, and leads whoever is signed in already to where they
 * came from. The form only starts the sign-in: the page leaves when `useAuth` reports the new
 * session and it renders again, so no handler navigates on success. Above the form stand the
 * reason why an earlier session ended and any emergency calls that went unheard.
 */
import { useTranslation } from 'react-i18next'
import { Navigate, useLocation, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { authService } from '@/core/authService'
import { afterPage } from '@/core/fetchedParts'
import { Button } from '@/ui/Button'
import { Divider } from '@/ui/Divider'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import { AccountForm } from './form/AccountForm'
import { useAccountForm } from './form/useAccountForm'
import { AuthLayout } from './frame/AuthLayout'
import styles from './LoginPage.module.css'

/**
 * Imported on demand, so that its code does not add to what the login page itself has to load.
 */
const UnheardCalls = afterPage(async () => (await import('@/shell/UnheardCalls')).UnheardCalls)

/** Only a path of this application is followed, never another site's address. */
const returnTarget = (from: unknown) =>
  typeof from === 'string' && from.startsWith('/') && !from.startsWith('//') ? from : '/dashboard'

/** `onBegin` is called while somebody fills it in. */
export function LoginPage({ onBegin }: { onBegin?: () => void }) {
  const { t } = useTranslation(['auth', 'common'])
  const { loading, isAuthenticated, ended } = useAuth()
  const { state } = useLocation()
  const navigate = useNavigate()
  // Returns the error to show, or '' for none. The email is trimmed but the password is not, since
  // blanks may be part of it. The backend's own message comes before the general one.
  const form = useAccountForm({ email: '', password: '' }, async ({ email, password }) => {
    const { success, message } = await authService.signIn(email.trim(), password)
    return success ? '' : message || t('login.genericError')
  })

  // A sign-in that succeeds ends here as well: who is signed in changes, and the page leaves.
  if (!loading && isAuthenticated) {
    // `state` is null when the page was opened directly, hence the `?.`. With `replace`, Back does
    // not lead to a login page that would only redirect again.
    return <Navigate to={returnTarget(state?.from)} state={{ isSignIn: true }} replace />
  }

  return (
    <AuthLayout title={t('login.title')} subtitle={t('login.subtitle')}>
      <div className={styles.news}>
        {ended && (
          <Notice tone={ended === 'DEACTIVATED' ? 'danger' : 'info'}>
            {t(`common:serverErrors.${ended === 'DEACTIVATED' ? 'deactivated' : 'session'}`)}
          </Notice>
        )}
        <UnheardCalls />
      </div>
      <AccountForm form={form} submitLabel={t('login.submitAction')} onInput={onBegin}>
        <TextField {...form.field('email')} type="email" label={t('login.emailLabel')} autoComplete="email" />
        <TextField
          {...form.field('password')}
          type="password"
          label={t('login.passwordLabel')}
          autoComplete="current-password"
        />
        <Button
          variant="ghost"
          size="sm"
          className={styles.forgotPassword}
          onClick={() => navigate('/forgot-password')}
        >
          {t('login.forgotPassword')}
        </Button>
      </AccountForm>
      <Divider label={t('login.orDivider')} />
      <Button variant="ghost" fullWidth onClick={() => navigate('/accept-invitation')}>
        {t('login.activateAccount')}
      </Button>
    </AuthLayout>
  )
}
