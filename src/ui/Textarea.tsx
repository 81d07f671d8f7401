import type { ChangeEventHandler, ReactNode } from 'react'
import { FormField } from './FormField'
import { inputClasses } from './inputClasses'
import styles from './Textarea.module.css'

export interface TextareaProps {
  label?: ReactNode
  /** Also the id of the text area. */
  name: string
  value: string
  placeholder?: string
  onChange: ChangeEventHandler<HTMLTextAreaElement>
  required?: boolean
  disabled?: boolean
  rows?: number
  maxLength?: number
  autoFocus?: boolean
  /** For a text area without a visible label. */
  'aria-label'?: string
}

export function Textarea({ label, rows = 3, ...textarea }: TextareaProps) {
  return (
    <FormField label={label} htmlFor={textarea.name} required={textarea.required}>
      <textarea
        placeholder=""
        {...textarea}
        id={textarea.name}
        rows={rows}
        className={`${inputClasses.input} ${styles.textarea}`}
      />
    </FormField>
  )
}
