import { FormField, messageIdOf } from './FormField'
import { TickBox } from './TickBox'
import { Toggle } from './Toggle'
import styles from './TickField.module.css'

interface TickFieldProps {
  name: string
  label: string
  helperText?: string
  isTicked: boolean
  /** For a switch in place of a box. */
  isSwitch?: boolean
  disabled?: boolean
  onChange: (isTicked: boolean) => void
}

/** Something to confirm. Its words belong to the target, for fingers in gloves. */
export function TickField({
  name,
  label,
  helperText,
  isTicked,
  isSwitch,
  disabled,
  onChange,
}: TickFieldProps) {
  return (
    <FormField htmlFor={name} helperText={helperText}>
      <label className={styles.target}>
        {isSwitch ? (
          <Toggle checked={isTicked} label={label} onChange={onChange} />
        ) : (
          <TickBox
            id={name}
            name={name}
            checked={isTicked}
            disabled={disabled}
            aria-describedby={helperText && messageIdOf(name)}
            onChange={(event) => onChange(event.target.checked)}
          />
        )}
        <span>{label}</span>
      </label>
    </FormField>
  )
}
