import type { Field, Row, TranslateForm } from '../forms/fields'
import { ACTIVITY_FORMS } from '../forms/activityForms'
import { companyLimitsOf, withCompanyLimits } from '../results/companyLimits'
import type { TaskDetail } from '../taskRepository'
import { formatContextValue } from './formatContextValue'

type Described = Pick<TaskDetail, 'activityKey' | 'context' | 'calculations'>

/** The field of the form behind each entry of a task's context, by the name under which it is stored. */
export const fieldsOf = (activityKey: TaskDetail['activityKey']): Partial<Record<string, Field>> =>
  Object.fromEntries(
    Object.entries(ACTIVITY_FORMS[activityKey]?.fields ?? {}).map(([name, field]) => [
      field.storedAs ?? name,
      field,
    ]),
  )

/** "(optional)" is for whoever fills the form. */
const asFilled = (label: string) =>
  label.replace(/[,،] (?:optional|اختياري)\)/, ')').replace(/ \((?:optional|اختياري)\)/, '')

function valueText({ options, columns }: Partial<Field>, value: unknown, t: TranslateForm): string {
  const option = options?.find(([code]) => code === String(value))
  if (option) return t(option[1])
  if (typeof value === 'boolean') return t(value ? 'common:yes' : 'common:no')
  if (!columns || !Array.isArray(value)) return formatContextValue(value)
  return value
    .map((row: Row) =>
      Object.entries(columns)
        .map(([name, label]) => `${t(label)}: ${formatContextValue(row[name])}`)
        .join(', '),
    )
    .join('; ')
}

/** What was entered when the task was planned, in the words of its form and with the limits that were in force. */
export function describeContext({ activityKey, context, calculations }: Described, t: TranslateForm) {
  const fields = fieldsOf(activityKey)
  const limits = calculations.flatMap(({ outputs }) => companyLimitsOf(outputs?.governingLimits))
  return context.map(({ fieldKey, fieldValue }) => {
    const field = fields[fieldKey]
    return {
      key: fieldKey,
      label: field ? withCompanyLimits(asFilled(t(field.label)), limits) : fieldKey,
      value: valueText(field ?? {}, fieldValue, t),
    }
  })
}
