/*
 * A button to the login that adds a history entry, so going back returns to the screen before.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Button } from '@/ui/Button'

export function BackToLogin() {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  return (
    <Button variant="ghost" fullWidth onClick={() => navigate('/login')}>
      {t('forgotPassword.backToLogin')}
    </Button>
  )
}
