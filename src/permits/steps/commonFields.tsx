/*
 * Holds the fields that several step forms share, so that an entry has the same name and label
 * wherever it is asked for. Each component takes only `field` and spreads what that returns into
 * its control, so the value stays with the form and not here. `latestEnd` gives a form the value
 * to propose for `WindowEnd`.
 */
import { useTranslation } from 'react-i18next'
import { toDateTimeLocalValue } from '@/core/localMoment'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { CLOSURE_REASONS, type Permit } from '../permitRecords'
import type { StepFields } from './stepKind'

type Field = Pick<StepFields, 'field'>

export function Reason({ field }: Field) {
  const { t } = useTranslation('permits')
  return <Textarea {...field('reason')} label={t('form.reason')} required />
}

/**
 * Options keep the order of CLOSURE_REASONS, and each value needs its own text under `closure.`.
 */
export function ClosureReason({ field }: Field) {
  const { t } = useTranslation('permits')
  return (
    <SelectField
      {...field('closureReason')}
      label={t('form.closureReason')}
      options={CLOSURE_REASONS.map((value) => ({ value, label: t(`closure.${value}`) }))}
    />
  )
}

/** Until when somebody answers for the work. */
export function WindowEnd({ field }: Field) {
  const { t } = useTranslation('permits')
  return (
    <TextField
      {...field('windowEnd')}
      type="datetime-local"
      label={t('form.windowEnd')}
      helperText={t('form.windowHint')}
    />
  )
}

/** The latest that `WindowEnd` can be; '' while no maximum is known. */
export const latestEnd = ({ maxActiveUntil }: Permit) =>
  maxActiveUntil ? toDateTimeLocalValue(maxActiveUntil) : ''
