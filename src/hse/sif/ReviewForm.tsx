/*
 * Takes a reviewer's note and sends it with a decision on one classification. Both buttons go
 * through decide, which runs the review on the shared action and, when done, empties the note and
 * tells the parent.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import { type SifClassification, sifRepository } from './sifRepository'

interface ReviewFormProps {
  sif: SifClassification
  action: ReturnType<typeof useAction>
  onDecided: () => Promise<unknown>
}

/** Confirms what somebody else has proposed, or rejects it. */
export function ReviewForm({ sif, action, onDecided }: ReviewFormProps) {
  const { t } = useTranslation(['sif', 'hsePages'])
  const [note, setNote] = useState('')
  // Returns a click handler for the given decision, which doubles as the action's busy key. The
  // note is trimmed here, just as in the check that enables the buttons.
  const decide = (decision: 'CONFIRM' | 'REJECT') => () =>
    action.run(decision, () => sifRepository.review(sif.id, decision, note.trim()), {
      failed: t('hsePages:saveError'),
      done: () => {
        setNote('')
        return onDecided()
      },
    })
  // Shared by both buttons: a note is required for confirming as well as rejecting, and while
  // anything runs on this action neither decision can be started.
  const button = { disabled: !note.trim() || action.busy !== null }
  return (
    <>
      <TextField
        name={`sif-n-${sif.id}`}
        label={t('reviewNote')}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
      <ButtonRow areApart>
        <Button {...button} onClick={decide('CONFIRM')}>
          {t('confirm')}
        </Button>
        <Button {...button} variant="ghost" onClick={decide('REJECT')}>
          {t('reject')}
        </Button>
      </ButtonRow>
    </>
  )
}
