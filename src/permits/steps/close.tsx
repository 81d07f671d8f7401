import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { FormGrid } from '@/ui/FormGrid'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import { ClosureReason } from './commonFields'
import type { StepFields, StepKind } from './stepKind'

function CloseFields({ field, permit: { fireWatchUntil } }: StepFields) {
  const { t, i18n } = useTranslation('permits')
  return (
    <>
      {fireWatchUntil && (
        <Notice tone="warning">
          {t('details.fireWatchUntil', { time: formatMoment(fireWatchUntil, i18n.language) })}
        </Notice>
      )}
      <FormGrid columns={2}>
        <ClosureReason field={field} />
        <TextField {...field('reason')} label={t('form.note')} />
      </FormGrid>
    </>
  )
}

export const close: StepKind = {
  title: 'form.close',
  proposes: ({ permit: { handback } }) => ({
    closureReason:
      handback?.proposedReason ?? (handback?.workStatus === 'STOPPED' ? 'WORK_STOPPED' : 'WORK_COMPLETED'),
  }),
  Fields: CloseFields,
  signAs: 'signoff.HSE_SUPERVISOR',
  sends: ['closureReason', 'reason'],
  action: 'CLOSE',
}
