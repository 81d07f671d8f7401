/*
 * Describes the form with which somebody takes over a role on a permit: what it shows, what it
 * opens with and what goes out with ACCEPT_HANDOVER. The names passed to `field` and those in
 * `sends` have to agree, because only listed entries are sent.
 */
import { useTranslation } from 'react-i18next'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { latestEnd, WindowEnd } from './commonFields'
import { Statement } from './Statement'
import type { StepFields, StepKind } from './stepKind'

function AcceptFields({ permit, field }: StepFields) {
  const { t } = useTranslation('permits')
  // A permit without a `handoverRole` loses only the sentence that names the role; the fields and
  // the statement still stand.
  const { handoverRole, permitNumber } = permit
  return (
    <>
      {handoverRole && <p>{t('route.acceptRole', { role: t(`route.role.${handoverRole}`) })}</p>}
      <FormGrid columns={2}>
        <Textarea {...field('workState')} label={t('form.workState')} required />
        <Textarea {...field('hazards')} label={t('form.hazards')} />
        <TextField {...field('controlsState')} label={t('form.controlsState')} />
        <TextField {...field('isolationState')} label={t('form.isolationState')} />
        <TextField {...field('outstandingActions')} label={t('form.outstanding')} />
        <WindowEnd field={field} />
      </FormGrid>
      <Statement>{t('form.acceptStatement', { number: permitNumber })}</Statement>
    </>
  )
}

export const accept: StepKind = {
  title: 'form.accept',
  // Opens at the permit's maximum, or empty while none is known.
  proposes: ({ permit }) => ({ windowEnd: latestEnd(permit) }),
  Fields: AcceptFields,
  signAs: 'form.signature',
  letsWorkGoOn: true,
  sends: ['windowEnd', 'workState', 'hazards', 'controlsState', 'isolationState', 'outstandingActions'],
  action: 'ACCEPT_HANDOVER',
}
