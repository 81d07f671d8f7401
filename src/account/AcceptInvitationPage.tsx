/*
 * Lets somebody redeem an invitation, then shows a success note with a button to the login page in
 * place of the form. Both ways to the login page sign out first, because that page sends whoever
 * is signed in straight on to the application. The footer link goes once the button is there.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { Button } from '@/ui/Button'
import { InvitationForm } from './form/InvitationForm'
import { AuthLayout } from './frame/AuthLayout'
import { SuccessNote } from './frame/SuccessNote'

export function AcceptInvitationPage() {
  const { t } = useTranslation('people')
  const navigate = useNavigate()
  // Whoever works for another organisation, too, may be signed in there.
  const { signOut } = useAuth()
  const [done, setDone] = useState(false)
  // Neither call is waited for. Replacing the history entry keeps Back from returning to an
  // invitation that is used up.
  function handleLogin() {
    void signOut()
    void navigate('/login', { replace: true })
  }

  return (
    <AuthLayout
      title={t('acceptInvitationTitle')}
      subtitle={t('acceptInvitationSubtitle')}
      footer={
        !done && (
          <Link to="/login" onClick={signOut}>
            {t('goToLoginAction')}
          </Link>
        )
      }
    >
      {done ? (
        <>
          <SuccessNote>{t('acceptInvitationSuccessMessage')}</SuccessNote>
          <Button fullWidth onClick={handleLogin}>
            {t('goToLoginAction')}
          </Button>
        </>
      ) : (
        <InvitationForm onRedeemed={() => setDone(true)} />
      )}
    </AuthLayout>
  )
}
