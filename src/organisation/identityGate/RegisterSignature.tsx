import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { useAuth } from '@/core/auth'
import { SignatureSetupForm } from '../SignatureSetupForm'
import styles from './RegisterSignature.module.css'

const stay = () => {}

/** Covers the page until the signature is there; the only other way is out. */
export function RegisterSignature() {
  const { t } = useTranslation('people')
  const { signOut } = useAuth()
  return (
    <Modal isOpen size="md" closable={false} onClose={stay} title={t('identity.gateTitle')}>
      <div className={styles.content}>
        <SignatureSetupForm onDone={stay} />
        <Button variant="ghost" size="sm" className={styles.signOut} onClick={signOut}>
          {t('identity.signOut')}
        </Button>
      </div>
    </Modal>
  )
}
