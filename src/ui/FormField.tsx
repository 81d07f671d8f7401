import type { ReactNode } from 'react'
import styles from './FormField.module.css'
import { RequiredStar } from './RequiredStar'

export interface FormFieldProps {
  label?: ReactNode
  /** The id of the control that the label names. */
  htmlFor?: string
  required?: boolean
  helperText?: ReactNode
  /** Takes the place of the helper text. */
  error?: ReactNode
  children: ReactNode
}

/** The id of the line that says more about a control, for its `aria-describedby`. */
export const messageIdOf = (control: string | undefined) => control && `${control}-message`

/** The frame of every form control: its label, and one line of help or complaint. */
export function FormField({ label, htmlFor, required, helperText, error, children }: FormFieldProps) {
  return (
    <div className={styles.field}>
      {label && (
        <label htmlFor={htmlFor} className={styles.label}>
          {label}
          {required && <RequiredStar />}
        </label>
      )}
      <div className={styles.control}>{children}</div>
      {(error || helperText) && (
        <div id={messageIdOf(htmlFor)} className={error ? styles.error : styles.helper}>
          {error || helperText}
        </div>
      )}
    </div>
  )
}
