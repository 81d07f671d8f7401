import { useRef, type ComponentProps } from 'react'
import { Button } from '@/ui/Button'
import { FileChooser } from '@/ui/FileChooser'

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
