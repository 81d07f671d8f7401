import type { ChangeEventHandler, KeyboardEventHandler, ReactNode } from 'react'
import { FormField } from './FormField'
import { inputClasses } from './inputClasses'

export interface SelectOption {
  value: string
  label: string
}

export interface SelectFieldProps {
  label?: ReactNode
  /** Also the id of the select. */
  name: string
  value: string
  options: readonly SelectOption[]
  onChange: ChangeEventHandler<HTMLSelectElement>
  /** `openList`, where a choice acts at once. */
  onKeyDown?: KeyboardEventHandler<HTMLSelectElement>
  required?: boolean
  disabled?: boolean
}

export function SelectField({ label, options, ...select }: SelectFieldProps) {
  return (
    <FormField label={label} htmlFor={select.name} required={select.required}>
      {/* What nobody has chosen yet is not wrong. */}
      <select {...select} id={select.name} aria-invalid={false} className={inputClasses.input}>
        {options.map((option) => (
          <option key={option.value} value={option.value}>
            {option.label}
          </option>
        ))}
      </select>
    </FormField>
  )
}
