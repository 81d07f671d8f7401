/*
 * Shows the viewer's own number, job function and signature in one line, with a button that opens
 * the form for a new signature. All of it comes from the viewer's identity. Once the form is done,
 * the window closes and the parent is told.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { SignatureSetupForm } from '../SignatureSetupForm'
import { textIn } from '@/core/translations'
import { useMyIdentity } from '../useMyIdentity'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import styles from './MyIdentityLine.module.css'

/** Who the viewer is on site, with the way to a new signature. */
export function MyIdentityLine({ onReplaced }: { onReplaced: () => void }) {
  const { t, i18n } = useTranslation('people')
  const { identity } = useMyIdentity()
  const [isReplacing, setReplacing] = useState(false)
  // Draws nothing while there is no identity. This must stay below the hooks, which React needs in
  // the same order on each render.
  if (!identity) return null

  const { personNumber, jobFunction, jobFunctionEn, jobFunctionAr, signature } = identity
  const known = textIn(i18n.language, jobFunctionEn, jobFunctionAr)
  // Used when the job function has no name to show: an owner gets a text of their own, anybody
  // else is told that none is set.
  const unnamed = t(jobFunction === 'ORGANIZATION_OWNER' ? 'identity.organizationOwner' : 'identity.notSet')
  // The signature object itself supplies the text's values, so its `version` can appear in the
  // translation.
  const signed = signature
    ? t('identity.signatureStatus.ACTIVE', signature)
    : t('identity.signatureStatus.NONE')

  // Closing by hand takes another way and does not call onReplaced, since nothing was replaced
  // then.
  function handleDone() {
    setReplacing(false)
    onReplaced()
  }

  return (
    <div className={styles.line}>
      <strong>{t('identity.mine')}</strong>
      <bdi>{personNumber ?? '—'}</bdi>
      <span>{known || unnamed}</span>
      <span>{signed}</span>
      <Button variant="ghost" size="sm" onClick={() => setReplacing(true)}>
        {t('identity.replaceAction')}
      </Button>
      <Modal
        isOpen={isReplacing}
        size="md"
        title={t('identity.replaceAction')}
        onClose={() => setReplacing(false)}
      >
        <SignatureSetupForm replacing onDone={handleDone} />
      </Modal>
    </div>
  )
}
