import type { ChangeEvent, ComponentProps } from 'react'

interface FileChooserProps extends Omit<ComponentProps<'input'>, 'type' | 'hidden' | 'onChange'> {
  onPick: (files: File[]) => unknown
}

/** Has files chosen from the device when a button of any looks clicks it, through `ref`. */
export function FileChooser({ onPick, ...input }: FileChooserProps) {
  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    const files = [...(target.files ?? [])]
    // Emptied, it also tells when the same file is picked again.
    target.value = ''
    if (files.length > 0) onPick(files)
  }
  return <input {...input} type="file" hidden onChange={handleChange} />
}
