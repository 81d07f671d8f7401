import { useRef, type ComponentProps } from 'react'
import { Button } from '@/ui/Button'
import { FileChooser } from '@/ui/FileChooser'

/** What is stored beside a record. A phone turns its own kind of photo into one of these. */
export const FILE_TYPES = 'image/png,image/jpeg,image/webp,application/pdf,.doc,.docx,.xls,.xlsx'

interface FilePickerProps extends ComponentProps<typeof Button> {
  accept: string
  /** Has a phone open its rear camera. */
  takesPhoto?: boolean
  onPick: (files: File[]) => unknown
}

/** A button that lets several files be picked. */
export function FilePicker({ accept, takesPhoto, onPick, ...button }: FilePickerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <>
      <FileChooser
        ref={chooser}
        multiple
        accept={accept}
        capture={takesPhoto ? 'environment' : undefined}
        onPick={onPick}
      />
      <Button size="sm" variant="ghost" {...button} onClick={() => chooser.current?.click()} />
    </>
  )
}
