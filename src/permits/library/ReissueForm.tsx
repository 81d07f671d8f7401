import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { inHours, toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { permitRepository } from '../permitRepository'

interface ReissueFormProps {
  permitId: string
  action: ReturnType<typeof useAction>
  onCreated: (permitId: string) => unknown
  onClose: () => void
}

/** Asks for the same work again, as a new permit. */
export function ReissueForm({ permitId, action, onCreated, onClose }: ReissueFormProps) {
  const { t } = useTranslation(['permits', 'common'])
  const [proposed] = useState(() => ({
    from: toDateTimeLocalValue(inHours(0)),
    to: toDateTimeLocalValue(inHours(8)),
  }))
  const { values, field } = useFields(proposed, 'reissue-')
  return (
    <>
      <Note>{t('library.reissueHint')}</Note>
      <FormGrid columns={2}>
        <TextField {...field('from')} type="datetime-local" label={t('field.from')} />
        <TextField {...field('to')} type="datetime-local" label={t('field.to')} />
      </FormGrid>
      <ButtonRow>
        <Button
          disabled={values.from === '' || values.to === ''}
          loading={action.busy === 'reissue'}
          onClick={() =>
            action.run(
              'reissue',
              () => permitRepository.reissue(permitId, toMoment(values.from)!, toMoment(values.to)!),
              { failed: t('saveError'), done: (created) => onCreated(created.permitId) },
            )
          }
        >
          {t('library.reissueConfirm')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
