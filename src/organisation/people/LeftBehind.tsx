/*
 * Tells what a deactivated person still held and offers to pass their pending approvals to
 * somebody else. The counts come from the deactivation itself; the hand-over shows only if
 * approvals are pending, and the permit warning only if permits are held. Choosing a successor
 * enables the button, and a finished hand-over closes the window.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { peopleIdentityService, type DeactivationResult } from '../peopleIdentityService'
import { personName } from '@/core/personName'
import { isOwnerOrAdmin } from '@/core/roles'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { byName } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import styles from './DeactivateDialog.module.css'
import type { Member } from './loadMembers'

/**
 * Approvals can go to active owners, administrators and reviewers; a suspended reviewer, for
 * instance, is not offered.
 */
const mayApprove = (member: Member) =>
  member.status === 'active' && (isOwnerOrAdmin(member) || member.roleKey === 'reviewer')

interface LeftBehindProps {
  member: Member
  members: Member[]
  result: DeactivationResult
  /**
   * The same action that ran the deactivation. Its busy value names the running operation, so the
   * button shows as loading only for 'handOver' but is disabled during any.
   */
  action: ReturnType<typeof useAction>
  onClose: () => void
}

/** What somebody who was deactivated still holds, and to whom it may go. */
export function LeftBehind({ member, members, result, action, onClose }: LeftBehindProps) {
  const { t } = useTranslation(['people', 'common'])
  // Empty as long as nobody is chosen, which keeps the hand-over button disabled.
  const [successor, setSuccessor] = useState('')
  // The person is left out by id as well, because a list loaded before the deactivation still has
  // them as active.
  const approvers = members.filter((other) => mayApprove(other) && other.id !== member.id)

  // Moves all at once: the call names only the two people, not single approvals.
  const handOver = () =>
    action.run('handOver', () => peopleIdentityService.reassignFinalApprovals(member.id, successor), {
      done: onClose,
    })

  return (
    <div className={styles.outcome}>
      <p role="status">{t('deactivate.result', { ...result })}</p>
      {result.pendingApprovals > 0 && (
        <div>
          <SelectField
            name="successor"
            label={t('deactivate.handOverTo')}
            value={successor}
            options={[
              { value: '', label: '—' },
              ...byName(approvers.map((approver) => ({ value: approver.id, label: personName(approver) }))),
            ]}
            onChange={(event) => setSuccessor(event.target.value)}
          />
          <Button
            loading={action.busy === 'handOver'}
            disabled={!successor || action.busy !== null}
            onClick={handOver}
          >
            {t('deactivate.handOver')}
          </Button>
        </div>
      )}
      {result.permitResponsibilities > 0 && <p className={styles.warning}>{t('deactivate.permitsHeld')}</p>}
      <Button variant="ghost" onClick={onClose}>
        {t('common:actions.close')}
      </Button>
    </div>
  )
}
