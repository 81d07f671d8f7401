/*
 * Offers accepting or rejecting the chosen entries in one request, and choosing all that wait. The
 * choice belongs to the parent: this bar gets it as chosen and reports back through onChooseAll
 * and onReviewed. Only the reason for a rejection is kept here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import type { ManHoursRecord } from '../manHoursRecords'
import type { ManHoursPart } from './manHoursPart'

interface ReviewBarProps extends Omit<ManHoursPart, 'projects'> {
  chosen: ManHoursRecord[]
  onChooseAll: () => void
  onReviewed: () => void
}

/** Decides on the chosen entries together. */
export function ReviewBar({ chosen, onChooseAll, onReviewed, action, onChanged }: ReviewBarProps) {
  const { t } = useTranslation('hsePages')
  const [reason, setReason] = useState('')
  const count = chosen.length
  // Returns the click handler, so the buttons can bind decision and note while rendering. The
  // decision is also the action's name, by which each button knows its own loading state.
  const review = (decision: 'ACCEPTED' | 'REJECTED', note?: string) => () =>
    action.run(decision, () => hseRepository.reviewManHours(chosen, decision, note), {
      failed: t('saveError'),
      reread: onChanged,
      done: () => {
        // The choice is emptied before onChanged, so the decided entries do not stay ticked while
        // the list is renewed.
        onReviewed()
        // Accepting passes no note and leaves a half-typed reason alone. Rejecting has one for
        // certain, as its button needs more than blanks.
        if (note) setReason('')
        return onChanged()
      },
    })
  return (
    <>
      <ButtonRow>
        <Button variant="ghost" onClick={onChooseAll}>
          {t('manHours.selectAll')}
        </Button>
        <Button disabled={!count} loading={action.busy === 'ACCEPTED'} onClick={review('ACCEPTED')}>
          {t('manHours.accept', { count })}
        </Button>
      </ButtonRow>
      {count > 0 && (
        <FormGrid columns={3} alignItems="end">
          <TextField
            name="reject-reason"
            label={t('manHours.rejectReason')}
            value={reason}
            onChange={({ target }) => setReason(target.value)}
          />
          <div>
            <Button
              variant="danger"
              disabled={!reason.trim()}
              loading={action.busy === 'REJECTED'}
              onClick={review('REJECTED', reason)}
            >
              {t('manHours.reject', { count })}
            </Button>
          </div>
        </FormGrid>
      )}
    </>
  )
}
