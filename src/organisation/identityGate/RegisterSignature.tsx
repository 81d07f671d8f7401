import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { useFocusTrap } from '@/ui/useFocusTrap'
import { useAuth } from '@/core/auth'
import { SignatureSetupForm } from '../SignatureSetupForm'
import styles from './RegisterSignature.module.css'

const stay = () => {}

/** Covers the page until the signature is there; the only other way is out. */
export function RegisterSignature() {
  const { t } = useTranslation('people')
  const { signOut } = useAuth()
  const content = useRef<HTMLDivElement>(null)
  // Keep Tab within the dialog.
  useFocusTrap(content, true, stay)
  return (
    <Modal isOpen size="md" closable={false} onClose={stay} title={t('identity.gateTitle')}>
      <div ref={content} tabIndex={-1} className={styles.content}>
        <SignatureSetupForm onDone={stay} />
        <Button variant="ghost" size="sm" className={styles.signOut} onClick={signOut}>
          {t('identity.signOut')}
        </Button>
      </div>
    </Modal>
  )
}
