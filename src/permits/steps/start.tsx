/*
 * Describes the form that starts the work: a statement to sign, the performer's name and the time
 * until which the window runs.
 */
import { useTranslation } from 'react-i18next'
import { inHours, toDateTimeLocalValue } from '@/core/localMoment'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { latestEnd, WindowEnd } from './commonFields'
import { Statement } from './Statement'
import type { StepFields, StepKind } from './stepKind'

function StartFields({ permit, field }: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <>
      <Statement>{t('form.startStatement', { number: permit.permitNumber })}</Statement>
      <FormGrid columns={2}>
        <TextField {...field('performerName')} label={t('form.performerName')} />
        <WindowEnd field={field} />
      </FormGrid>
    </>
  )
}

export const start: StepKind = {
  title: 'form.start',
  // `latestEnd` answers '' and not null when no maximum is known, hence `||`. The fallback is the
  // earlier of eight hours from now and the end of validity: at 14:00, with a permit valid until
  // 18:00, it proposes 18:00 and not 22:00.
  proposes: ({ permit }) => ({
    windowEnd:
      latestEnd(permit) ||
      toDateTimeLocalValue(new Date(Math.min(inHours(8).getTime(), Date.parse(permit.validTo)))),
  }),
  Fields: StartFields,
  signAs: 'form.signature',
  letsWorkGoOn: true,
  sends: ['windowEnd', 'performerName'],
  action: 'START',
}
