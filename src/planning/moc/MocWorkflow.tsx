/*
 * Offers the steps that `rights` allows on a change, together with the inputs they need: an
 * approver for submitting, an outcome for closing a temporary change, and one note shared by the
 * steps. Each step button takes its busy state and click handler from `step`, which sends the
 * transition through `act`. Messages above the inputs tell early what would stand in the way of a
 * submission or a decision.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { RefusalAhead } from '@/core/RefusalAhead'
import { useAskOfWriter } from '@/core/useAskOfWriter'
import { useTyped } from '@/core/useTyped'
import type { FinalApprover } from '@/organisation/governanceRepository'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { FormField } from '@/ui/FormField'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import {
  MOC_REVIEW_ITEMS,
  MOC_TEMPORARY_OUTCOMES,
  type MocRecord,
  mocRepository,
  type MocTransition,
} from '../mocRepository'
import type { Act } from './MocImpacts'
import { type MocRights, reviewed } from './mocSteps'

interface MocWorkflowProps {
  change: MocRecord
  rights: MocRights
  approvers: FinalApprover[]
  act: Act
  isBusy: (key: string) => boolean
  onEdit: () => void
}

/** The steps that the reader may take with a change. */
export function MocWorkflow({ change, rights, approvers, act, isBusy, onEdit }: MocWorkflowProps) {
  const { t } = useTranslation('moc')
  const { id, status, changeType } = change
  // The key holds the change's id, so a note typed for one change is kept apart from that of
  // another. Null stands for nothing typed, which is why an emptied field is stored as null.
  const [typedNote, setNote] = useTyped<string>(`moc ${id}`)
  // Starts blank, and submitting stays disabled until somebody is picked.
  const [approverId, setApproverId] = useState('')
  // The choice is drawn only when closing a temporary change; for other types this stays null and
  // is sent so.
  const [outcome, setOutcome] = useState<(typeof MOC_TEMPORARY_OUTCOMES)[number] | null>(null)
  const note = typedNote ?? ''
  const asks = useAskOfWriter(change)
  // `implements` is a reserved word in strict mode and cannot name a variable, hence `carriesOut`.
  const { submits, decides, implements: carriesOut, closes, cancels, edits } = rights
  // `waits` does not count here: a reader who can do nothing but wait sees nothing. A requester
  // who may still cancel gets past this line and so reads the message about the approver.
  if (!(submits || decides || carriesOut || closes || cancels || edits)) return null

  // Returns props to be spread on a button. The options given replace the default as a whole, so
  // SUBMIT and CLOSE have to repeat `note` beside their own value or it would not be sent.
  const step = (
    action: MocTransition,
    options: Parameters<typeof mocRepository.transition>[2] = { note },
  ) => ({
    loading: isBusy(action),
    // The action is also the busy key, so just the pressed button shows as loading. The note is
    // cleared in the callback handed to `act`, not on the click, so the text is still there until
    // that callback runs.
    onClick: () =>
      act(
        action,
        () => mocRepository.transition(change, action, options),
        () => setNote(() => null),
      ),
  })
  // Rejecting, closing and cancelling need this. Trimming serves the test only; the note is sent
  // as typed.
  const hasNote = note.trim() !== ''

  // One blank text among the three is enough to show the first message. This and the next line
  // choose messages only; the submit button depends on the approver.
  const isDescribed = change.description && change.reason && change.technicalBasis
  // Unlike the texts, the two risk levels are null until chosen, and each counts as missing by
  // itself.
  const isAssessed = change.hazards && change.riskBefore && change.riskAfter

  // Approving and implementing send the note if there is one but do not ask for it. Implementing
  // waits for all six review items to be settled, so one "no" keeps it disabled.
  return (
    <>
      {submits && !isDescribed && (
        <RefusalAhead>DESCRIBE THE CHANGE, ITS REASON AND ITS TECHNICAL BASIS BEFORE SUBMITTING</RefusalAhead>
      )}
      {submits && !isAssessed && (
        <RefusalAhead>
          ASSESS THE HAZARDS AND THE RISK BEFORE AND AFTER THE CHANGE BEFORE SUBMITTING
        </RefusalAhead>
      )}
      {rights.waits && <RefusalAhead>ONLY THE CHOSEN APPROVER OR THE OWNER MAY DECIDE</RefusalAhead>}
      {submits && (
        <SelectField
          name={`approver-${id}`}
          label={t('chooseApprover')}
          value={approverId}
          options={optionsOf(
            // Nobody decides what they asked for.
            approvers.filter((approver) => approver.id !== change.createdBy),
            { none: '—' },
          )}
          onChange={({ target }) => setApproverId(target.value)}
        />
      )}
      {closes && changeType === 'TEMPORARY' && (
        <FormField label={t('outcome.label')}>
          <Choice
            label={t('outcome.label')}
            value={outcome}
            options={MOC_TEMPORARY_OUTCOMES.map((value) => ({ value, label: t(`outcome.${value}`) }))}
            onChange={setOutcome}
          />
        </FormField>
      )}
      {(decides || closes || cancels) && (
        <TextField
          name={`note-${id}`}
          label={t('note')}
          value={note}
          helperText={[
            decides && t('rejectStops'),
            cancels && change.implementedBeforeApproval && t('cancelOnceUndone'),
          ]
            .filter(Boolean)
            .join(' ')}
          onChange={({ target }) => setNote(() => target.value || null)}
        />
      )}
      <ButtonRow areApart>
        {submits && (
          <Button {...step('SUBMIT', { note, approverId })} disabled={!approverId}>
            {t('action.SUBMIT')}
          </Button>
        )}
        {decides && (
          <AskingButton asks={asks} {...step('APPROVE')}>
            {t('action.APPROVE')}
          </AskingButton>
        )}
        {decides && (
          <Button variant="danger" disabled={!hasNote} {...step('REJECT')}>
            {t('action.REJECT')}
          </Button>
        )}
        {carriesOut && (
          <Button {...step('IMPLEMENT')} disabled={reviewed(change) < MOC_REVIEW_ITEMS.length}>
            {t('action.IMPLEMENT')}
          </Button>
        )}
        {closes && (
          <Button {...step('CLOSE', { note, outcome })} disabled={!hasNote}>
            {t('action.CLOSE')}
          </Button>
        )}
      </ButtonRow>
      <ButtonRow areApart>
        {edits && (
          <Button variant="ghost" onClick={onEdit}>
            {t(status === 'REJECTED' ? 'reviseRejected' : 'edit')}
          </Button>
        )}
        {cancels && (
          <Button variant="ghost" disabled={!hasNote} {...step('CANCEL')}>
            {t('action.CANCEL')}
          </Button>
        )}
      </ButtonRow>
    </>
  )
}
