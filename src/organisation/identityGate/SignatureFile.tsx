import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { FileChooser } from '@/ui/FileChooser'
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
      <FileChooser
        ref={chooser}
        name="signatureFile"
        accept="image/png,image/jpeg"
        onPick={([picked]) => onChange(picked!)}
      />
    </>
  )
}
