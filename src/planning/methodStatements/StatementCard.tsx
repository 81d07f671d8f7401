/*
 * Shows who prepared and approved a statement and offers approval, revision and deletion as its
 * state allows. ApprovalPanel drives the approval, with the form's `save` passed as `saveFirst`,
 * and the decisions end in `transitionStatus`. The same `onChanged` serves the panel and, as
 * `reread`, the revision form. Whether the revision form is open is the only state kept here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import type { useAction } from '@/core/useAction'
import { ApprovalPanel } from '@/organisation/ApprovalPanel'
import { DeleteRecordButton } from '@/organisation/DeleteRecordButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import type { MethodStatement } from '../methodStatementRecords'
import { methodStatementRepository } from '../methodStatementRepository'
import { RevisionForm } from './RevisionForm'
import styles from './statement.module.css'
import { DRAFT_STATUSES, type StatementForm } from './useStatementForm'

interface StatementCardProps {
  statement: MethodStatement
  /**
   * The form state of the same statement: its `save` goes to the approval panel, and its
   * `isEditable` governs deletion.
   */
  written: StatementForm
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** Who wrote and approved a statement, and what may become of it next. */
export function StatementCard({ statement, written, action, onChanged }: StatementCardProps) {
  const { t } = useTranslation(['methodStatements', 'governance'])
  const { profile } = useAuth()
  const navigate = useNavigate()
  // This flag alone does not show the form; `mayRevise` must hold too. If a fresh read brings a
  // next version, the form goes away although the flag is still true.
  const [isRevising, setRevising] = useState(false)
  const { id, seen, status, isSuperseded, previousVersionId, nextVersionId, createdByName, approvedByName } =
    statement
  const isApproved = status === 'APPROVED'
  // A version can be followed by one other only, so an existing next version, even one that has
  // not superseded this one yet, rules out a further revision.
  const mayRevise = isApproved && !isSuperseded && !nextVersionId && statement.canEdit

  // A superseded statement is handed to the approval panel as not editable, whatever `canEdit`
  // says. A final decision other than 'APPROVE' becomes 'REVISION_REQUIRED', and an empty note is
  // sent as null. Deletion is offered while the form is editable, or to an owner at any time, but
  // then a reason is needed.
  return (
    <Card>
      <div className={styles.card}>
        <ApprovalPanel
          recordType="METHOD_STATEMENT"
          recordId={id}
          state={{ ...statement, canEdit: statement.canEdit && !isSuperseded }}
          draftStatuses={DRAFT_STATUSES}
          saveFirst={written.save}
          onSelfApprove={() => methodStatementRepository.transitionStatus(id, 'APPROVED', null, seen)}
          onFinalDecision={(decision, note) =>
            methodStatementRepository.transitionStatus(
              id,
              decision === 'APPROVE' ? 'APPROVED' : 'REVISION_REQUIRED',
              note || null,
              seen,
            )
          }
          onChanged={onChanged}
        />
        <Note>
          <DotLine>
            {t('governance:people.preparedBy', { name: createdByName ?? '—' })}
            {isApproved && approvedByName && t('governance:people.approvedBy', { name: approvedByName })}
            {previousVersionId && (
              <Link to={`/method-statements/${previousVersionId}`}>{t('previousVersionLink')}</Link>
            )}
            {nextVersionId && !isSuperseded && (
              <Link to={`/method-statements/${nextVersionId}`}>{t('nextVersionLink')}</Link>
            )}
          </DotLine>
        </Note>
        {mayRevise && isRevising && (
          <RevisionForm id={id} action={action} reread={onChanged} onClose={() => setRevising(false)} />
        )}
        <ButtonRow>
          {mayRevise && !isRevising && (
            <Button size="sm" variant="ghost" onClick={() => setRevising(true)}>
              {t('reviseAction')}
            </Button>
          )}
          {(written.isEditable || profile?.isOwner) && (
            <DeleteRecordButton
              type="METHOD_STATEMENT"
              id={id}
              needsReason={!written.isEditable}
              onDeleted={() => navigate('/method-statements', { replace: true })}
            />
          )}
        </ButtonRow>
      </div>
    </Card>
  )
}
