import type { InputEvent } from 'react'

/** U+0660 to U+0669 and U+06F0 to U+06F9 end in the digit that they stand for. */
const toWestern = (character: string) => (character === '٫' ? '.' : String(character.charCodeAt(0) % 16))

/** Number fields take only 0 to 9, and drop without a word what an Arabic keyboard types. */
export function typeWesternDigits(event: InputEvent<HTMLInputElement>) {
  if (event.currentTarget.type !== 'number') return
  const western = event.data.replace(/[٠-٩۰-۹٫]/g, toWestern)
  if (western === event.data) return
  event.preventDefault()
  // The only way to type at the caret of a number field, which keeps its place to itself.
  document.execCommand('insertText', false, western)
}
