import styles from './Chips.module.css'

interface Chip {
  value: string
  label: string
  /** Shown to a resting pointer. */
  title?: string | null
}

interface ChipsProps {
  /** Tells the boxes of two groups apart. */
  name: string
  label: string
  options: readonly Chip[]
  chosen: readonly string[]
  disabled?: boolean
  onToggle: (value: string) => void
}

/** Any number of short answers, all of them in sight. */
export const Chips = ({ name, label, options, chosen, disabled, onToggle }: ChipsProps) => (
  <div role="group" aria-label={label} className={styles.chips}>
    {options.map(({ value, label: text, title }) => (
      <label key={value} className={styles.chip} title={title ?? undefined}>
        <input
          type="checkbox"
          name={`${name}-${value}`}
          checked={chosen.includes(value)}
          disabled={disabled}
          onChange={() => onToggle(value)}
        />
        {text}
      </label>
    ))}
  </div>
)
