import { useTranslation } from 'react-i18next'
import { withPatience } from '@/core/patience'
import { fail, ok } from '@/core/serviceResult'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { STOP_TRIGGERS } from '../permitRecords'
import { stopCalls } from '../urgentCalls'
import type { StepFields, StepKind } from './stepKind'

function SuspendFields({ field }: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <>
      <SelectField
        {...field('trigger')}
        label={t('form.trigger')}
        options={STOP_TRIGGERS.map((value) => ({ value, label: t(`trigger.${value}`) }))}
      />
      <Textarea {...field('reason')} label={t('form.reason')} />
    </>
  )
}

export const suspend: StepKind = {
  title: 'form.suspend',
  variant: 'danger',
  proposes: () => ({ trigger: STOP_TRIGGERS[0] }),
  Fields: SuspendFields,
  sends: ['reason', 'trigger'],
  // Nobody has to wait for the network with a crew to look after: the card says that the others do not know yet.
  action: async (permitId, payload) => {
    const isTaken = await withPatience(stopCalls.call({ permitId, payload }))
    return isTaken === false ? fail(stopCalls.refusal()) : ok()
  },
}
