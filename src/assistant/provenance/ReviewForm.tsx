/*
 * Lets a person choose a decision on an AI output, edit its text where the decision is EDITED, and
 * add a note. The review lives in the parent: every change hands back a whole new review, and
 * onRecord only says that it is to be recorded.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { type AiReview, REVIEW_DECISIONS } from '../aiProvenanceService'

interface ReviewFormProps {
  /**
   * Ends the name of each field, so that several forms on one page do not share names.
   */
  id: string
  review: AiReview
  rawOutput: string
  isSaving: boolean
  onChange: (review: AiReview) => void
  onRecord: () => void
}

/** Where a person answers for what a model wrote. */
export function ReviewForm({ id, review, rawOutput, isSaving, onChange, onRecord }: ReviewFormProps) {
  const { t } = useTranslation('aiProvenance')
  const { decision, final, note } = review
  // Choosing EDITED starts from the raw output, but only while final is empty. Text that was
  // already edited survives a change to another decision and back.
  const handleDecision = (chosen: string) =>
    onChange({ ...review, decision: chosen, final: final || (chosen === 'EDITED' ? rawOutput : '') })
  return (
    <>
      <SelectField
        name={`apv-d-${id}`}
        label={t('decisionLabel')}
        value={decision}
        options={[
          { value: '', label: '—' },
          ...REVIEW_DECISIONS.map((value) => ({ value, label: t(`decision.${value}`) })),
        ]}
        onChange={({ target }) => handleDecision(target.value)}
      />
      {decision === 'EDITED' && (
        <Textarea
          name={`apv-f-${id}`}
          label={t('finalText')}
          rows={8}
          value={final}
          onChange={({ target }) => onChange({ ...review, final: target.value })}
        />
      )}
      <TextField
        name={`apv-n-${id}`}
        label={t('note')}
        value={note}
        onChange={({ target }) => onChange({ ...review, note: target.value })}
      />
      <div>
        <Button
          size="sm"
          variant={decision === 'REJECTED' ? 'danger' : 'primary'}
          disabled={!decision}
          loading={isSaving}
          onClick={onRecord}
        >
          {t('record')}
        </Button>
      </div>
    </>
  )
}
