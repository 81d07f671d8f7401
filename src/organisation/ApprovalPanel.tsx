import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useAskOfWriter, type WrittenRecord } from '@/core/useAskOfWriter'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import { type ApprovalLevel, governanceRepository, type RecordType } from './governanceRepository'
import styles from './governance/approval.module.css'
import { DecisionForm, type FinalDecision } from './governance/DecisionForm'
import { SubmissionForm } from './governance/SubmissionForm'

export interface ApprovalState extends WrittenRecord {
  status: string
  approvalLevel: ApprovalLevel | null
  /** As the backend says. */
  canEdit: boolean
  finalApproverId: string | null
  finalApproverName: string | null
}

interface ApprovalPanelProps {
  recordType: RecordType
  recordId: string
  state: ApprovalState
  /** The statuses from which the author may approve the record alone. */
  draftStatuses: readonly string[]
  /** Saves what is typed before the record is approved or sent: others decide on what they read. Its failure stops both. */
  saveFirst?: () => Promise<ServiceResult<unknown>>
  onSelfApprove: () => Promise<ServiceResult<unknown>>
  onFinalDecision: (decision: FinalDecision, note: string) => Promise<ServiceResult<unknown>>
  /** After each success: the page loads its record again. */
  onChanged: () => unknown
}

/** How a record comes to be approved: by its author, or by somebody they choose. */
export function ApprovalPanel(props: ApprovalPanelProps) {
  const { recordType, recordId, state, draftStatuses, saveFirst, onSelfApprove, onFinalDecision, onChanged } =
    props
  const { t } = useTranslation('governance')
  const { profile } = useAuth()
  const approvers = useLoaded(() => governanceRepository.listFinalApprovers(), [profile?.id])
  const [isSubmitting, setSubmitting] = useState(false)
  const [note, setNote] = useState('')
  const { run, busy, error } = useAction()
  const asks = useAskOfWriter(state)

  const isDraft = draftStatuses.includes(state.status)
  const isSelfApproved = state.status === 'APPROVED' && state.approvalLevel === 'SELF'
  const isAwaiting = state.status === 'UNDER_REVIEW'
  const mayDecide = isAwaiting && profile && (profile.isOwner || profile.id === state.finalApproverId)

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

  const saved = async (operation: () => Promise<ServiceResult<unknown>>) => {
    const saving = await saveFirst?.()
    return saving?.success === false ? saving : operation()
  }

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
          <Button size="sm" loading={busy === 'SELF'} onClick={() => act('SELF', () => saved(onSelfApprove))}>
            {t('approval.selfApprove')}
          </Button>
        )}
        {state.canEdit && (isDraft || isSelfApproved) && !isSubmitting && (
          <Button size="sm" variant="ghost" onClick={() => setSubmitting(true)}>
            {t('approval.submit')}
          </Button>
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
      {mayDecide && (
        <DecisionForm
          note={note}
          asks={asks}
          busy={busy}
          onNote={setNote}
          onDecide={(decision) => act(decision, () => onFinalDecision(decision, note))}
        />
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </div>
  )
}
