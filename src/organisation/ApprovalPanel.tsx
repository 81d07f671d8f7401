/*
 * Leads one record through its approval, with buttons and forms that follow from the state the
 * page passes in and from who is signed in. An action runs through act, which shares one busy key
 * and one error among them all; self-approval and submission first pass through saved, a final
 * decision does not. The panel never changes the record's state itself: after a success it calls
 * onChanged and relies on the page to pass the new state. Its own state is just whether the
 * submission form is open, and the note.
 */
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { RefusalAhead } from '@/core/RefusalAhead'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useAskOfWriter, type WrittenRecord } from '@/core/useAskOfWriter'
import { useLoaded } from '@/core/useLoaded'
import { AskingButton } from '@/ui/AskingButton'
import { StatusBadge } from '@/ui/StatusBadge'
import { type ApprovalLevel, governanceRepository, type RecordType } from './governanceRepository'
import styles from './governance/approval.module.css'
import { DecisionForm, type FinalDecision } from './governance/DecisionForm'
import { SubmissionForm } from './governance/SubmissionForm'

export interface ApprovalState extends WrittenRecord {
  status: string
  /**
   * An approved record with SELF can still be sent on for final approval; one with FINAL offers
   * nothing more.
   */
  approvalLevel: ApprovalLevel | null
  /** As the backend says. */
  canEdit: boolean
  /**
   * Compared with the viewer's id to see who may decide. While it is null, an owner alone can.
   */
  finalApproverId: string | null
  finalApproverName: string | null
}

interface ApprovalPanelProps {
  recordType: RecordType
  recordId: string
  state: ApprovalState
  /** The statuses from which the author may approve the record alone. */
  draftStatuses: readonly string[]
  /** What somebody has to know before they approve the record or send it on, and what they can do about that instead. */
  asks?: string
  /**
   * Goes with asks to the two buttons for approving and sending on. The decision form gets the
   * question without it.
   */
  instead?: ReactNode
  /** Saves what is typed before the record is approved or sent: others decide on what they read. Its failure stops both. */
  saveFirst?: () => Promise<ServiceResult<unknown>>
  onSelfApprove: () => Promise<ServiceResult<unknown>>
  /**
   * Called without saveFirst, since whoever decides does so on the record as it stands.
   */
  onFinalDecision: (decision: FinalDecision, note: string) => Promise<ServiceResult<unknown>>
  /** After each success: the page loads its record again. */
  onChanged: () => unknown
}

/** How a record comes to be approved: by its author, or by somebody they choose. */
export function ApprovalPanel(props: ApprovalPanelProps) {
  const { recordType, recordId, state, draftStatuses, saveFirst, onSelfApprove, onFinalDecision, onChanged } =
    props
  const { asks = '', instead } = props
  const { t } = useTranslation('governance')
  const { profile } = useAuth()
  // The list depends on who is signed in and not on the record, so another state does not ask for
  // it again.
  const approvers = useLoaded(() => governanceRepository.listFinalApprovers(), [profile?.id])
  const [isSubmitting, setSubmitting] = useState(false)
  // One note serves both the submission and the decision form. A success empties it, while
  // cancelling the submission merely closes the form, so the text is there again when it is
  // reopened.
  const [note, setNote] = useState('')
  const { run, busy, error } = useAction()
  // What the viewer has to know if they wrote part of the record themselves. It is added to the
  // question before a final decision only.
  const ownWords = useAskOfWriter(state)

  const isDraft = draftStatuses.includes(state.status)
  const isSelfApproved = state.status === 'APPROVED' && state.approvalLevel === 'SELF'
  const isAwaiting = state.status === 'UNDER_REVIEW'
  // With Helen chosen, an owner may decide and so may Helen; anybody else sees the refusal
  // instead. Without a profile this is null, which counts as not allowed.
  const mayDecide = isAwaiting && profile && (profile.isOwner || profile.id === state.finalApproverId)

  // The key is what busy holds meanwhile: SELF, SUBMIT or the decision itself, by which each
  // button knows that it is the one at work. A refusal also calls onChanged, to read the record
  // again, but leaves form and note as they are.
  const act = (key: string, operation: () => Promise<ServiceResult<unknown>>) =>
    run(key, operation, {
      failed: t('error'),
      done: () => {
        setSubmitting(false)
        setNote('')
        return onChanged()
      },
      reread: onChanged,
    })

  // Puts saveFirst before an operation. A failed saving is returned as the result of the whole
  // action, so that its message is shown like any refusal and the operation never starts.
  const saved = async (operation: () => Promise<ServiceResult<unknown>>) => {
    const saving = await saveFirst?.()
    // The comparison with false matters: without a saveFirst the value is undefined, and the
    // operation has to go ahead.
    return saving?.success === false ? saving : operation()
  }

  // The viewer is taken out of the approvers, because approving one's own record has its own
  // button. For a decision the two questions are joined line by line and empty ones dropped, so
  // that with neither of them the text is '' and no question is put.
  return (
    <div className={styles.panel}>
      <div className={styles.actions}>
        {state.approvalLevel && (
          <StatusBadge status="APPROVED">{t(`approval.level.${state.approvalLevel}`)}</StatusBadge>
        )}
        {isAwaiting && (
          <StatusBadge status="UNDER_REVIEW">
            {t('approval.awaiting', { name: state.finalApproverName ?? '' })}
          </StatusBadge>
        )}
        {state.canEdit && isDraft && (
          <AskingButton
            size="sm"
            asks={asks}
            instead={instead}
            loading={busy === 'SELF'}
            onClick={() => act('SELF', () => saved(onSelfApprove))}
          >
            {t('approval.selfApprove')}
          </AskingButton>
        )}
        {state.canEdit && (isDraft || isSelfApproved) && !isSubmitting && (
          <AskingButton
            // Beside what has just been approved, "Nothing is done yet" would be wrong.
            key={state.status}
            size="sm"
            variant="ghost"
            asks={asks}
            instead={instead}
            onClick={() => setSubmitting(true)}
          >
            {t('approval.submit')}
          </AskingButton>
        )}
      </div>
      {isSubmitting && (
        <SubmissionForm
          approvers={(approvers.value ?? []).filter(({ id }) => id !== profile?.id)}
          note={note}
          isSending={busy === 'SUBMIT'}
          onNote={setNote}
          onSend={(approverId) =>
            act('SUBMIT', () =>
              saved(() =>
                governanceRepository.submitForFinalApproval(recordType, recordId, approverId, note),
              ),
            )
          }
          onCancel={() => setSubmitting(false)}
        />
      )}
      {isAwaiting && !mayDecide && (
        <RefusalAhead>ONLY THE CHOSEN APPROVER OR THE OWNER MAY DECIDE</RefusalAhead>
      )}
      {mayDecide && (
        <DecisionForm
          note={note}
          asks={[asks, ownWords].filter(Boolean).join('\n')}
          busy={busy}
          onNote={setNote}
          onDecide={(decision) => act(decision, () => onFinalDecision(decision, note))}
        />
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </div>
  )
}
