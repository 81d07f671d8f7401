/*
 * Takes a signature, drawn on the pad or picked as a file, and registers it for the signed-in
 * person. Submitting runs register through the action, where a check that is not met comes back as
 * a failure and shows as the error under the button. The pad is on the page only while no file is
 * chosen, so there is one source at a time.
 */
import { useRef, useState, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Note } from '@/ui/Note'
import { TickField } from '@/ui/TickField'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { SignatureFile } from './identityGate/SignatureFile'
import { peopleIdentityService } from './peopleIdentityService'
import { fail } from '@/core/serviceResult'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import styles from './SignatureSetupForm.module.css'
import { useAction } from '@/core/useAction'
import { useMyIdentity } from './useMyIdentity'

/**
 * Comes to 1,048,576 bytes; a file of exactly that size is still accepted.
 */
const SIGNATURE_IMAGE_MAX_BYTES = 1024 * 1024

const isAccepted = ({ type, size }: File) =>
  ['image/png', 'image/jpeg'].includes(type) && size <= SIGNATURE_IMAGE_MAX_BYTES

interface SignatureSetupFormProps {
  onDone: () => void
  /** There is a signature already, which this one follows. */
  replacing?: boolean
}

/** Registers the signature that is placed on records: drawn here, or taken from a picture. */
export function SignatureSetupForm({ onDone, replacing = false }: SignatureSetupFormProps) {
  const { t } = useTranslation(['people', 'hseRegisters'])
  const { profile } = useAuth()
  const { refresh } = useMyIdentity()
  const { run, busy, error } = useAction()
  const pad = useRef<SignaturePadHandle>(null)
  const [file, setFile] = useState<File | null>(null)
  const [isConfirmed, setConfirmed] = useState(false)

  async function register() {
    // A chosen file goes first. The pad is unmounted then, and its ref is null; without a file the
    // drawing is turned into an image here.
    const image = file ?? (await pad.current?.toBlob())
    if (!image) return fail(t('hseRegisters:signatureRequired'))
    // Only a picked file is held to the rule on type and size, not a drawing. The checks stop at
    // the first that fails, so one message shows at a time and nothing is sent until the image,
    // the file rule and the tick are all in order.
    if (file && !isAccepted(file)) return fail(t('identity.fileRule'))
    if (!isConfirmed) return fail(t('identity.confirmRequired'))
    return peopleIdentityService.registerSignature(profile?.organizationId ?? '', profile?.id ?? '', image)
  }

  async function handleSubmit(event: FormEvent) {
    event.preventDefault()
    const isRegistered = await run('save', register, { done: refresh })
    // After a failure the form stays, and the file and the tick are kept in its state for another
    // try.
    if (isRegistered) onDone()
  }

  return (
    <form className={styles.form} onSubmit={handleSubmit}>
      <Note>{t(replacing ? 'identity.replaceIntro' : 'identity.gateIntro')}</Note>
      {!file && (
        <SignaturePad
          ref={pad}
          label={t('identity.drawLabel')}
          clearLabel={t('hseRegisters:clearSignature')}
        />
      )}
      <SignatureFile file={file} onChange={setFile} />
      <TickField
        name="signatureConfirm"
        label={t('identity.confirmStatement')}
        isTicked={isConfirmed}
        onChange={setConfirmed}
      />
      <Button type="submit" loading={busy === 'save'}>
        {t('identity.saveSignature')}
      </Button>
      {/* Below: it goes with the next press, and a second one must not meet the button to sign out in this one's place. */}
      <ErrorMessage>{error}</ErrorMessage>
    </form>
  )
}
