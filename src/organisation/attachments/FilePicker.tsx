import { useRef, type ChangeEvent, type ComponentProps } from 'react'
import { Button } from '@/ui/Button'

interface FilePickerProps extends ComponentProps<typeof Button> {
  accept: string
  /** Has a phone open its rear camera. */
  takesPhoto?: boolean
  onPick: (files: File[]) => unknown
}

/** A button that lets several files be picked. */
export function FilePicker({ accept, takesPhoto, onPick, ...button }: FilePickerProps) {
  const input = useRef<HTMLInputElement>(null)

  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    const files = [...(target.files ?? [])]
    // Emptied, it also tells when the same file is picked again.
    target.value = ''
    if (files.length > 0) onPick(files)
  }

  return (
    <>
      <input
        ref={input}
        type="file"
        multiple
        hidden
        accept={accept}
        capture={takesPhoto ? 'environment' : undefined}
        onChange={handleChange}
      />
      <Button size="sm" variant="ghost" {...button} onClick={() => input.current?.click()} />
    </>
  )
}
