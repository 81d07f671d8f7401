import { Suspense, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { useFocusTrap } from '@/ui/useFocusTrap'
import { useAuth } from './auth'
import styles from './IdentityGate.module.css'
import { SignatureSetupForm } from './SignatureSetupForm'
import { useMyIdentity } from './useMyIdentity'

const stay = () => {}

/** Nobody works without a registered signature. Whoever's identity cannot be asked for, as without a network, may. */
export function IdentityGate() {
  const { profile } = useAuth()
  const { identity, loaded } = useMyIdentity()
  if (!profile || !loaded || !identity || identity.signature) return null
  return (
    // Its texts are fetched now, and the page behind it need not wait for them.
    <Suspense fallback={null}>
      <RegisterSignature />
    </Suspense>
  )
}

function RegisterSignature() {
  const { t } = useTranslation('people')
  const { signOut } = useAuth()
  const content = useRef<HTMLDivElement>(null)
  // The dialog leaves keys alone, and Tab would walk on to the page behind it.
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
