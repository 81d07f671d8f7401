import { NumberField as TypedNumber } from '@/ui/NumberField'

/** Browsers tell nothing of "3e" but that it is no number. Kept as a blank, it still counts as begun. */
const UNREADABLE = ' '

interface NumberFieldProps {
  name: string
  label: string
  helperText?: string
  placeholder?: string
  /** What stands there before anybody has answered. */
  start?: string
  entry: string
  onChange: (entry: string) => void
}

/** A measurement, kept as typed. */
export function NumberField({ start, entry, onChange, ...field }: NumberFieldProps) {
  return (
    <TypedNumber
      {...field}
      // The task begins without it, and its page says which check is missing.
      isMissedLater
      value={entry.trim()}
      // Typed behind the 2 that stands there, one sling leg would become 21.
      onFocus={({ target }) => entry === start && target.select()}
      onChange={({ target }) => onChange(target.validity.badInput ? UNREADABLE : target.value)}
    />
  )
}
