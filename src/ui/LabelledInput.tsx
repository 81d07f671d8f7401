import type { FocusEventHandler, InputHTMLAttributes, ReactNode } from 'react'
import { FormField, messageIdOf } from './FormField'
import { inputClasses } from './inputClasses'
import { PasswordInput } from './PasswordInput'

/** What a form hears of a change. */
export interface Typed {
  target: { value: string; validity: Pick<ValidityState, 'badInput'> }
}

export interface LabelledInputProps {
  label?: ReactNode
  /** Also the id of the input. */
  name: string
  type?: string
  value: string | number
  placeholder?: string
  onChange: (event: Typed) => void
  onFocus?: FocusEventHandler<HTMLInputElement>
  onBlur?: FocusEventHandler<HTMLInputElement>
  required?: boolean
  disabled?: boolean
  readOnly?: boolean
  helperText?: ReactNode
  error?: ReactNode
  autoComplete?: string
  /** The first of what a press has just shown. */
  autoFocus?: boolean
  /** The id of a `datalist` that offers what others have typed. */
  list?: string
  inputMode?: InputHTMLAttributes<HTMLInputElement>['inputMode']
}

export function LabelledInput({ label, helperText = '', error = '', ...input }: LabelledInputProps) {
  const { name, type, required = false } = input
  const Input = type === 'password' ? PasswordInput : 'input'
  return (
    <FormField label={label} htmlFor={name} required={required} helperText={helperText} error={error}>
      <Input
        placeholder=""
        {...input}
        id={name}
        className={error ? `${inputClasses.input} ${inputClasses.errorInput}` : inputClasses.input}
        aria-invalid={Boolean(error)}
        aria-describedby={error || helperText ? messageIdOf(name) : undefined}
      />
    </FormField>
  )
}
