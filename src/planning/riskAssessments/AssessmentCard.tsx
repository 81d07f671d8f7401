import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import type { ServiceResult } from '@/core/serviceResult'
import { ApprovalPanel } from '@/organisation/ApprovalPanel'
import { DeleteRecordButton } from '@/organisation/DeleteRecordButton'
import { governanceRepository } from '@/organisation/governanceRepository'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment } from '../riskAssessmentRecords'
import styles from './document.module.css'

interface AssessmentCardProps {
  assessment: RiskAssessment
  /** Saves what is typed on the page. */
  onSave: () => Promise<ServiceResult<unknown>>
  onChanged: () => Promise<unknown>
  /** Who made it, and of what it speaks. */
  children: ReactNode
}

/** What may become of an assessment next. One that its plan has left behind can only be made again. */
export function AssessmentCard({ assessment, onSave, onChanged, children }: AssessmentCardProps) {
  const { profile } = useAuth()
  const navigate = useNavigate()
  const { id, known, status, isStale, canEdit } = assessment
  const isDraft = status === 'DRAFT'

  return (
    <Card>
      <div className={styles.card}>
        {!isStale && (
          <ApprovalPanel
            recordType="RISK_ASSESSMENT"
            recordId={id}
            state={assessment}
            draftStatuses={['DRAFT']}
            saveFirst={onSave}
            onSelfApprove={() =>
              methodStatementRepository.transitionRiskAssessmentStatus(id, 'APPROVED', known)
            }
            onFinalDecision={(decision, note) =>
              governanceRepository.decideRiskAssessment(
                id,
                decision === 'APPROVE' ? 'APPROVED' : 'DRAFT',
                note,
                known,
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
