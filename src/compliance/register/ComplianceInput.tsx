/*
 * Chooses the control for one field of a compliance register by the field's kind and passes what
 * is entered to the form. It keeps no state: the value comes in as a prop and each change goes out
 * through onChange. A 'bool' hands over a boolean, while the other kinds share a set of props that
 * reads the text out of the change event.
 */
import { codeText } from '@/core/codeText'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import type { ComplianceField } from '../complianceRegisters'

/** People and approved exceptions that a record may name. */
export interface Choices {
  people: { id: string; name: string; status?: string }[]
  exceptions: { id: string; name: string }[]
}

export type FieldValue = string | boolean

interface ComplianceInputProps extends Choices {
  field: ComplianceField
  value: FieldValue
  onChange: (value: FieldValue) => void
}

/**
 * Lists only the kinds whose text field needs an input type of its own; others that reach the
 * default case get 'text'.
 */
const INPUT_TYPES: Partial<Record<ComplianceField['kind'], string>> = {
  date: 'date',
  datetime: 'datetime-local',
  number: 'number',
}

/** The control that a declared field is filled in with. */
export function ComplianceInput({ field, value, people, exceptions, onChange }: ComplianceInputProps) {
  const { key, kind, required, options = [] } = field
  const common = {
    name: key,
    label: codeText('compliance', 'fields', key),
    value: String(value),
    required,
    onChange: ({ target }: { target: { value: string } }) => onChange(target.value),
  }
  switch (kind) {
    case 'bool':
      return <TickField name={key} label={common.label} isTicked={value === true} onChange={onChange} />
    case 'textarea':
      return <Textarea {...common} rows={2} />
    // There is no blank choice, so an empty value shows the first option. sentAs in RecordForm
    // falls back on the same option, and the two must agree or the form would send something other
    // than it shows. A select field therefore has to declare at least one option.
    case 'select':
      return (
        <SelectField
          {...common}
          value={String(value) || options[0]!}
          options={options.map((option) => ({
            value: option,
            label: codeText('compliance', `options.${key}`, option),
          }))}
        />
      )
    case 'user':
      return <SelectField {...common} options={optionsOf(people, { none: '—', current: String(value) })} />
    case 'exception':
      return <SelectField {...common} options={optionsOf(exceptions, { none: '—' })} />
    default:
      // The one moment that is asked for is when something was detected.
      return <TextField {...common} type={INPUT_TYPES[kind] ?? 'text'} isPast={kind === 'datetime'} />
  }
}
