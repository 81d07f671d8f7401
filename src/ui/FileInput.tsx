import { Camera, Upload } from 'lucide-react'
import { useEffect, useRef, type ChangeEvent, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'
import styles from './FileInput.module.css'
import { FormField } from './FormField'

export interface FileInputProps {
  label?: ReactNode
  name: string
  value?: File | null
  onChange: (file: File | null) => void
  accept?: string
  helperText?: ReactNode
  disabled?: boolean
  /** Also offers to take the picture now. */
  allowCamera?: boolean
}

export function FileInput(props: FileInputProps) {
  const { label, name, value, onChange, accept, helperText, disabled = false, allowCamera = false } = props
  const { t } = useTranslation('common')
  const chooser = useRef<HTMLInputElement>(null)
  const camera = useRef<HTMLInputElement>(null)
  const handleChoice = (event: ChangeEvent<HTMLInputElement>) => onChange(event.target.files?.[0] ?? null)
  // A chooser that still holds an earlier file would not tell when the same one is chosen again.
  useEffect(() => {
    for (const input of [chooser.current, camera.current]) {
      if (input?.files && input.files[0] !== value) input.value = ''
    }
  })
  const shared = { type: 'file', hidden: true, disabled, onChange: handleChoice }
  return (
    <FormField label={label} htmlFor={name} helperText={helperText}>
      <input {...shared} ref={chooser} id={name} accept={accept} />
      {allowCamera && <input {...shared} ref={camera} accept="image/*" capture="environment" />}
      <div role="group" aria-label={typeof label === 'string' ? label : undefined} className={styles.row}>
        <Button
          variant="ghost"
          size="sm"
          disabled={disabled}
          aria-describedby={`${name}-chosen`}
          onClick={() => chooser.current?.click()}
        >
          <Upload size={14} aria-hidden />
          {t('fileInput.chooseAction')}
        </Button>
        {allowCamera && (
          <Button variant="ghost" size="sm" disabled={disabled} onClick={() => camera.current?.click()}>
            <Camera size={14} aria-hidden />
            {t('fileInput.takePhotoAction')}
          </Button>
        )}
        <span id={`${name}-chosen`} className={styles.name} dir="auto">
          {value?.name ?? t('fileInput.noFileChosen')}
        </span>
      </div>
    </FormField>
  )
}
