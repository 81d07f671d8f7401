/*
 * Proposes a period for a repeated permit, lets the user change it, and sends it with the old
 * permit's id. The outer component waits for the policies, because the inner one fixes its
 * proposal once, when it mounts, and must know by then whether this type of permit closes daily.
 * The caller's `action` runs the request under the key `reissue`, and the new permit's id then
 * goes to `onCreated`.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { inHours, toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { closesDaily, endOnItsDay } from '../dailyEnd'
import { type LibraryPermit, permitRepository } from '../permitRepository'

interface ReissueFormProps {
  permit: LibraryPermit
  action: ReturnType<typeof useAction>
  onCreated: (permitId: string) => unknown
  onClose: () => void
}

/** Asks for the same work again, as a new permit. */
export function ReissueForm(props: ReissueFormProps) {
  const policies = useLoaded(() => permitRepository.policies())
  // Mounting the form any earlier would fix a proposal that was made without the policies.
  if (!policies.hasAnswered) return <LoadingState />
  return <NextPeriod {...props} endsWithDay={closesDaily(policies.value, props.permit.permitType)} />
}

function NextPeriod({
  permit,
  action,
  onCreated,
  onClose,
  endsWithDay,
}: ReissueFormProps & { endsWithDay: boolean }) {
  const { t } = useTranslation(['permits', 'common'])
  // The initializer runs once, so the proposal does not move with the clock on later renders.
  // Opened at 20:00 it runs to 04:00 on the next day, unless the permit closes daily: then the end
  // goes through `endOnItsDay` first.
  const [proposed] = useState(() => {
    const [from, to] = [inHours(0), inHours(8)]
    return {
      from: toDateTimeLocalValue(from),
      to: toDateTimeLocalValue(endsWithDay ? endOnItsDay(from, to) : to),
    }
  })
  // Both fields start out filled but can be emptied. The button is disabled while either is empty,
  // which the non-null assertions on `toMoment` below rely on.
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
          sends
          disabled={values.from === '' || values.to === ''}
          loading={action.busy === 'reissue'}
          onClick={() =>
            action.run(
              'reissue',
              () => permitRepository.reissue(permit.id, toMoment(values.from)!, toMoment(values.to)!),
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
