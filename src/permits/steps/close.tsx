/*
 * Describes the form that closes a permit with a closure reason and an optional note.
 */
import { useTranslation } from 'react-i18next'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { ClosureReason } from './commonFields'
import type { StepFields, StepKind } from './stepKind'

function CloseFields({ field }: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <FormGrid columns={2}>
      <ClosureReason field={field} />
      <TextField {...field('reason')} label={t('form.note')} />
    </FormGrid>
  )
}

export const close: StepKind = {
  title: 'form.close',
  // A reason proposed at the handback wins. Without one, STOPPED gives WORK_STOPPED, and any other
  // status, or no handback at all, gives WORK_COMPLETED.
  proposes: ({ permit: { handback } }) => ({
    closureReason:
      handback?.proposedReason ?? (handback?.workStatus === 'STOPPED' ? 'WORK_STOPPED' : 'WORK_COMPLETED'),
  }),
  Fields: CloseFields,
  signAs: 'signoff.HSE_SUPERVISOR',
  sends: ['closureReason', 'reason'],
  action: 'CLOSE',
}
