import { Upload } from 'lucide-react'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { FileChooser } from '@/ui/FileChooser'
import styles from './SourceFilePicker.module.css'

interface SourceFilePickerProps {
  file: File | null
  onPick: (file: File) => void
}

export function SourceFilePicker({ file, onPick }: SourceFilePickerProps) {
  const { t } = useTranslation('references')
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <div className={styles.file}>
      <FileChooser
        ref={chooser}
        aria-label={t('uploadSourceAction')}
        accept=".pdf,.doc,.docx,.xls,.xlsx,image/*"
        onPick={([picked]) => onPick(picked!)}
      />
      <Button variant="ghost" onClick={() => chooser.current?.click()}>
        <Upload size={16} aria-hidden />
        <bdi>{file?.name ?? t('uploadSourceAction')}</bdi>
      </Button>
    </div>
  )
}
