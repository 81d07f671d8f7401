/*
 * Lets the user name the reference that replaces this one and say why. The chosen candidate and
 * the reason live in useFields, and choosing one also brings up EndingRules for the pair before
 * anything is confirmed. Confirming sends both to the service and leaves what follows to onDone,
 * while cancelling goes to onClose.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { EndingRules } from '@/limits/EndingRules'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { byName } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { useFields } from '@/ui/useFields'
import { referenceLibraryService, type SupersedeCandidate } from '../referenceLibraryService'

interface SupersessionFormProps {
  referenceId: string
  candidates: SupersedeCandidate[]
  /** Keeps what was entered, in case it is opened again. */
  onClose: () => void
  onDone: () => Promise<unknown>
}

export function SupersessionForm({ referenceId, candidates, onClose, onDone }: SupersessionFormProps) {
  const { t } = useTranslation(['references', 'common'])
  const { run, busy, error, setError } = useAction()
  // An empty replacement is the value of the placeholder option, so it means that nothing has been
  // chosen and keeps the confirm button disabled.
  const { values, field } = useFields({ replacement: '', supersessionReason: '' })
  // The trimmed text is used both to enable the button and as the reason that is sent, so a blank
  // one cannot be confirmed.
  const reason = values.supersessionReason.trim()

  const handleConfirm = () =>
    run('supersede', () => referenceLibraryService.supersede(referenceId, values.replacement, reason), {
      failed: t('actionError'),
      done: onDone,
    })

  // Only the error is cleared. The fields stay as they are, since the form may be opened again,
  // and an old failure should not greet the user then.
  function handleCancel() {
    setError('')
    onClose()
  }

  return (
    <>
      <SelectField
        {...field('replacement')}
        label={t('supersedeTargetLabel')}
        options={[
          { value: '', label: t('supersedeTargetPlaceholder') },
          ...byName(candidates.map(({ id, title }) => ({ value: id, label: title }))),
        ]}
      />
      {values.replacement && <EndingRules referenceId={referenceId} replacementId={values.replacement} />}
      <Textarea {...field('supersessionReason')} label={t('supersedeReasonLabel')} rows={2} />
      <ErrorMessage>{error}</ErrorMessage>
      <ButtonRow>
        <Button
          loading={busy !== null}
          disabled={!values.replacement || !reason}
          onClick={() => void handleConfirm()}
        >
          {t('confirmSupersedeAction')}
        </Button>
        <Button variant="ghost" onClick={handleCancel}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
