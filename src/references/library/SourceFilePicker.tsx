/*
 * Lets the user pick one source file through a button that shows the chosen file's name, or the
 * label until there is one. The choice itself is kept by the parent, which gets it through onPick
 * and returns it as file.
 */
import { Upload } from 'lucide-react'
import { useRef } from 'react'
import { Button } from '@/ui/Button'
import { FileChooser } from '@/ui/FileChooser'
import styles from './SourceFilePicker.module.css'

interface SourceFilePickerProps {
  label: string
  file?: File | null
  disabled?: boolean
  onPick: (file: File) => void
}

export function SourceFilePicker({ label, file, disabled, onPick }: SourceFilePickerProps) {
  // The button opens the file dialog by clicking the input through this ref.
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <div className={styles.file}>
      <FileChooser
        ref={chooser}
        aria-label={label}
        accept=".pdf,.doc,.docx,.xls,.xlsx,image/*"
        onPick={([picked]) => onPick(picked!)}
      />
      <Button variant="ghost" disabled={disabled} onClick={() => chooser.current?.click()}>
        <Upload size={16} aria-hidden />
        <bdi>{file?.name ?? label}</bdi>
      </Button>
    </div>
  )
}
