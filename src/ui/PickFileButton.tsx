import { Upload } from 'lucide-react'
import { useRef } from 'react'
import { Button } from './Button'
import { FileChooser } from './FileChooser'
import styles from './PickFileButton.module.css'

interface PickFileButtonProps {
  label: string
  accept: string
  /** What was picked, which the button then names. */
  file?: Pick<File, 'name'> | null
  loading?: boolean
  disabled?: boolean
  onPick: (file: File) => void
}

export function PickFileButton({ label, accept, file, onPick, ...button }: PickFileButtonProps) {
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <div className={styles.file}>
      <FileChooser ref={chooser} aria-label={label} accept={accept} onPick={([picked]) => onPick(picked!)} />
      <Button variant="ghost" {...button} onClick={() => chooser.current?.click()}>
        <Upload size={16} aria-hidden />
        <bdi>{file?.name ?? label}</bdi>
      </Button>
    </div>
  )
}
