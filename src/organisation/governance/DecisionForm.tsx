import { useTranslation } from 'react-i18next'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import styles from './approval.module.css'

export type FinalDecision = 'APPROVE' | 'RETURN'

interface DecisionFormProps {
  note: string
  /** What the final approver has to know before they approve. */
  asks: string
  busy: string | null
  onNote: (note: string) => void
  onDecide: (decision: FinalDecision) => void
}

/** The final approver's word. Whoever returns a record says what is missing. */
export function DecisionForm({ note, asks, busy, onNote, onDecide }: DecisionFormProps) {
  const { t } = useTranslation('governance')
  return (
    <div className={styles.form}>
      <TextField
        name="decisionNote"
        label={t('approval.decisionNote')}
        value={note}
        onChange={(event) => onNote(event.target.value)}
      />
      <ButtonRow areApart>
        <AskingButton size="sm" asks={asks} loading={busy === 'APPROVE'} onClick={() => onDecide('APPROVE')}>
          {t('approval.approve')}
        </AskingButton>
        <Button
          size="sm"
          variant="danger"
          loading={busy === 'RETURN'}
          disabled={!note.trim()}
          onClick={() => onDecide('RETURN')}
        >
          {t('approval.return')}
        </Button>
      </ButtonRow>
    </div>
  )
}
