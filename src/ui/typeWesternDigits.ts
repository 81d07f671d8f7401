import type { InputEvent } from 'react'

/** U+0660 to U+0669 and U+06F0 to U+06F9 end in the digit that they stand for. */
const toWestern = (digit: string) => String(digit.charCodeAt(0) % 16)

/** In a number copied from a table a comma may part the thousands. Typed in Arabic it stands for the point. */
const isGrouped = (text: string) => /\d,\d{3}(?!\d)/.test(text)

function inWesternSigns(text: string, isArabic: boolean) {
  const western = text.replace(/[٠-٩۰-۹]/g, toWestern).replace(/[٫،]/g, '.')
  return isArabic && !isGrouped(western) ? western.replace(',', '.') : western
}

/** Number fields drop without a word what else an Arabic keyboard types, and would make 15 of "١،٥". */
export function typeWesternDigits(event: InputEvent<HTMLInputElement>) {
  const { currentTarget: field, data } = event
  if (field.type !== 'number') return
  const western = inWesternSigns(data, field.matches(':lang(ar)'))
  if (western === data) return
  event.preventDefault()
  // The only way to type at the caret of a number field, which keeps its place to itself.
  document.execCommand('insertText', false, western)
}
