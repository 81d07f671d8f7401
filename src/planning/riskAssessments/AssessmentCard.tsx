/*
 * Brings together what can be done with a whole assessment: approving it, deciding on it and
 * deleting it. It counts what is still unsettled and passes that to the approval panel as
 * questions, together with the page's own save. Decisions carry `seen` from the assessment as it
 * was loaded, and `onChanged` is handed on for the page to refresh itself. A stale assessment gets
 * no approval panel.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import type { ServiceResult } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { ApprovalPanel } from '@/organisation/ApprovalPanel'
import { DeleteRecordButton } from '@/organisation/DeleteRecordButton'
import { governanceRepository } from '@/organisation/governanceRepository'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Notice } from '@/ui/Notice'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import styles from './document.module.css'
import { isRated, toConfirm } from './hazardSteps'

interface AssessmentCardProps {
  assessment: RiskAssessment
  /** What is done against a hazard, also where it is not saved yet. */
  measuresOf?: (row: RiskAssessmentRow) => string[]
  /** Saves what is typed on the page. */
  onSave: () => Promise<ServiceResult<unknown>>
  onChanged: () => Promise<unknown>
  /** The `AcceptAll` of the page. */
  acceptAll: ReactNode
  /** Who made it, and of what it speaks. */
  children: ReactNode
}

/** What may become of an assessment next. One that its plan has left behind can only be made again. */
export function AssessmentCard({
  assessment,
  measuresOf = ({ controlMeasures }) => controlMeasures,
  onSave,
  onChanged,
  acceptAll,
  children,
}: AssessmentCardProps) {
  const { t } = useTranslation('methodStatements')
  const { profile } = useAuth()
  const navigate = useNavigate()
  const { id, seen, status, isStale, canEdit, approvalLevel, aiRejection } = assessment
  const open = toConfirm(assessment).length
  // Counts by what stands on the page, so a measure that is typed but not saved yet already counts
  // as a control. Rows that `isRated` turns down are left out.
  const bare = assessment.rows.filter((row) => isRated(row) && measuresOf(row).length === 0).length
  // Once approved at the FINAL level, the model's rejection is no longer held up. Before that, the
  // same sentence serves as the notice and as one of the questions.
  const rejection =
    approvalLevel !== 'FINAL' &&
    aiRejection &&
    t('raSection.aiRejected', { name: aiRejection.reviewerName ?? '—' })
  const isDraft = status === 'DRAFT'

  // Questions that do not arise are false and drop out: with 2 hazards open and none bare, a
  // single line is asked. A final decision other than APPROVE sends the assessment back to DRAFT.
  // Deleting is offered to editors while it is a draft and to the owner in any status, with a
  // reason once it is no draft. Afterwards the page is replaced in the history, so that going back
  // does not lead to the deleted record.
  return (
    <Card>
      <div className={styles.card}>
        {rejection && (
          <Notice tone="danger" title={rejection}>
            <TranslatedText text={aiRejection.reviewNote} />
          </Notice>
        )}
        {!isStale && (
          <ApprovalPanel
            recordType="RISK_ASSESSMENT"
            recordId={id}
            state={assessment}
            draftStatuses={['DRAFT']}
            asks={[
              open > 0 && `${t('applicability.TO_CONFIRM')}: ${open}`,
              bare > 0 && `${t('doc.noControls')}: ${bare}`,
              rejection,
            ]
              .filter(Boolean)
              .join('\n')}
            instead={acceptAll}
            saveFirst={onSave}
            onSelfApprove={() =>
              methodStatementRepository.transitionRiskAssessmentStatus(id, 'APPROVED', seen)
            }
            onFinalDecision={(decision, note) =>
              governanceRepository.decideRiskAssessment(
                id,
                decision === 'APPROVE' ? 'APPROVED' : 'DRAFT',
                note,
                seen,
              )
            }
            onChanged={onChanged}
          />
        )}
        {children}
        {((isDraft && canEdit) || profile?.isOwner) && (
          <ButtonRow>
            <DeleteRecordButton
              type="RISK_ASSESSMENT"
              id={id}
              needsReason={!isDraft}
              onDeleted={() => navigate('/risk-assessments', { replace: true })}
            />
          </ButtonRow>
        )}
      </div>
    </Card>
  )
}
