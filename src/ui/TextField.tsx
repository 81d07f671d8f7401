import type { ChangeEventHandler, FocusEventHandler, ReactNode, WheelEventHandler } from 'react'
import { FormField, messageIdOf } from './FormField'
import { inputClasses } from './inputClasses'
import { PasswordInput } from './PasswordInput'
import { typeWesternDigits } from './typeWesternDigits'

export interface TextFieldProps {
  label?: ReactNode
  /** Also the id of the input. */
  name: string
  type?: string
  value: string | number
  placeholder?: string
  onChange: ChangeEventHandler<HTMLInputElement>
  onFocus?: FocusEventHandler<HTMLInputElement>
  required?: boolean
  disabled?: boolean
  readOnly?: boolean
  helperText?: ReactNode
  error?: ReactNode
  autoComplete?: string
}

/** A focused number would count up and down while its user only scrolls on. */
const leaveNumber: WheelEventHandler<HTMLInputElement> = ({ currentTarget }) => {
  if (currentTarget.type === 'number') currentTarget.blur()
}

export function TextField({ label, helperText = '', error = '', type = 'text', ...input }: TextFieldProps) {
  const { name, required = false } = input
  const Input = type === 'password' ? PasswordInput : 'input'
  return (
    <FormField label={label} htmlFor={name} required={required} helperText={helperText} error={error}>
      <Input
        placeholder=""
        {...input}
        type={type}
        onWheel={leaveNumber}
        onBeforeInput={typeWesternDigits}
        id={name}
        className={error ? `${inputClasses.input} ${inputClasses.errorInput}` : inputClasses.input}
        aria-invalid={Boolean(error)}
        aria-describedby={error || helperText ? messageIdOf(name) : undefined}
      />
    </FormField>
  )
}
