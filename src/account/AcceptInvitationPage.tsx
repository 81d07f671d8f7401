import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { InvitationForm } from './form/InvitationForm'
import { AuthLayout } from './frame/AuthLayout'
import { SuccessNote } from './frame/SuccessNote'

export function AcceptInvitationPage() {
  const { t } = useTranslation('people')
  const navigate = useNavigate()
  const [done, setDone] = useState(false)
  return (
    <AuthLayout
      title={t('acceptInvitationTitle')}
      subtitle={t('acceptInvitationSubtitle')}
      footer={!done && <Link to="/login">{t('goToLoginAction')}</Link>}
    >
      {done ? (
        <>
          <SuccessNote>{t('acceptInvitationSuccessMessage')}</SuccessNote>
          <Button fullWidth onClick={() => navigate('/login', { replace: true })}>
            {t('goToLoginAction')}
          </Button>
        </>
      ) : (
        <InvitationForm onRedeemed={() => setDone(true)} />
      )}
    </AuthLayout>
  )
}
