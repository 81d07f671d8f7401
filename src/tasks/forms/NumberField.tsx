import { NumberField as TypedNumber } from '@/ui/NumberField'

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
      value={entry}
      // Typed behind the 2 that stands there, one sling leg would become 21.
      onFocus={({ target }) => entry === start && target.select()}
      onChange={({ target }) => onChange(target.value)}
    />
  )
}
