import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import styles from './SignatureFile.module.css'

interface SignatureFileProps {
  file: File | null
  onChange: (file: File | null) => void
}

/** Offers a picture of the signature in place of a drawing; names the one that was chosen. */
export function SignatureFile({ file, onChange }: SignatureFileProps) {
  const { t } = useTranslation('people')
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <>
      {file && (
        <p className={styles.row}>
          <bdi>{file.name}</bdi>
          <Button variant="ghost" size="sm" onClick={() => onChange(null)}>
            {t('identity.drawInstead')}
          </Button>
        </p>
      )}
      <p className={styles.row}>
        {t('identity.uploadLabel')}
        <Button variant="ghost" size="sm" className={styles.choose} onClick={() => chooser.current?.click()}>
          {t('identity.chooseImage')}
        </Button>
      </p>
      <input
        ref={chooser}
        type="file"
        name="signatureFile"
        accept="image/png,image/jpeg"
        hidden
        onChange={({ currentTarget }) => {
          const [picked] = currentTarget.files ?? []
          // Emptied, so that picking the same file again counts as a change.
          currentTarget.value = ''
          if (picked) onChange(picked)
        }}
      />
    </>
  )
}
