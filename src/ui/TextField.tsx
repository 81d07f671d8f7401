import { DateField, type DateFieldProps } from './DateField'
import { LabelledInput } from './LabelledInput'
import { NumberField } from './NumberField'

export type TextFieldProps = Omit<DateFieldProps, 'inputMode'>

export function TextField({ type = 'text', isPast, ...field }: TextFieldProps) {
  switch (type) {
    case 'number':
      return <NumberField {...field} />
    case 'date':
    case 'datetime-local':
    case 'month':
      return <DateField {...field} type={type} isPast={isPast} />
    default:
      return <LabelledInput {...field} type={type} />
  }
}
