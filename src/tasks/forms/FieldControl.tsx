/*
 * Turns the description of one form field into the matching control. The label, with company
 * limits worked in, and the helper text are settled first, and then field.control picks the
 * component. Whatever the control reports goes to onChange as it is.
 */
import { useTranslation } from 'react-i18next'
import type { GoverningLimitsSnapshot } from '@/limits/limitEvaluation'
import { SelectField } from '@/ui/SelectField'
import { TickField } from '@/ui/TickField'
import { withCompanyLimits } from '../results/companyLimits'
import type { Entry, Field, Row } from './fields'
import { NumberField } from './NumberField'
import { PeriodRows } from './PeriodRows'

interface FieldControlProps {
  name: string
  field: Field
  entry: Entry
  /**
   * Has an effect on a choice only; the other kinds ignore it.
   */
  isLocked: boolean
  /** Those in force, which a question names where the law's are not enough. */
  limits: GoverningLimitsSnapshot
  onChange: (entry: Entry) => void
}

/** Shows one line of a form by its kind. */
export function FieldControl({ name, field, entry, isLocked, limits, onChange }: FieldControlProps) {
  const { t } = useTranslation(['tasks', 'common'])
  const { t: explain } = useTranslation('taskForms')
  const label = withCompanyLimits(t(field.label), limits)
  // A field without a threshold gets Infinity, which no entry can exceed, so its usual helper
  // stays.
  const [most = Infinity, says] = field.above ?? []
  // The warning replaces the helper only above the threshold, not at it. An empty entry counts as
  // 0, and text such as 1,500 becomes NaN, for which the comparison is false; both keep the usual
  // helper.
  const help = Number(entry) > most ? says : field.helper
  const helperText = help && explain(help)
  // Entry is a union, and the control kind alone tells which member it holds. The casts below rely
  // on the start value and the kind agreeing: rows for rows, text for choice and number, a boolean
  // for the rest.
  switch (field.control) {
    case 'rows':
      return (
        <PeriodRows
          name={name}
          label={label}
          helperText={helperText}
          columns={field.columns!}
          rows={entry as Row[]}
          onChange={onChange}
        />
      )
    case 'choice':
      return (
        <SelectField
          name={name}
          label={label}
          value={entry as string}
          options={field.options!.map(([value, text]) => ({ value, label: t(text) }))}
          disabled={isLocked}
          onChange={(event) => onChange(event.target.value)}
        />
      )
    case 'number':
      return (
        <NumberField
          name={name}
          label={label}
          helperText={helperText}
          placeholder={field.placeholder}
          start={field.start as string}
          entry={entry as string}
          onChange={onChange}
        />
      )
    default:
      return (
        <TickField
          isSwitch={field.control === 'switch'}
          name={name}
          label={label}
          helperText={helperText}
          isTicked={entry as boolean}
          onChange={onChange}
        />
      )
  }
}
