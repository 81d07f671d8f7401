import { LabelledInput, type LabelledInputProps } from './LabelledInput'
import { NumberField } from './NumberField'

export type TextFieldProps = Omit<LabelledInputProps, 'inputMode'>

export const TextField = ({ type = 'text', ...field }: TextFieldProps) =>
  type === 'number' ? <NumberField {...field} /> : <LabelledInput {...field} type={type} />
