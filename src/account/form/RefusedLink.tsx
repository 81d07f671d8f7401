import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import styles from './AccountForm.module.css'

/** A reset link works once and for a while; whoever comes later needs another. */
export function RefusedLink() {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  return (
    <>
      <ErrorMessage>{t('resetPassword.genericError')}</ErrorMessage>
      <Button fullWidth className={styles.submit} onClick={() => navigate('/forgot-password')}>
        {t('resetPassword.newLinkAction')}
      </Button>
    </>
  )
}
