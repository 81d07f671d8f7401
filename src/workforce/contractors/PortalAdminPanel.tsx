/*
 * Reads a contractor's portal accounts and submissions on request and shows them until closed. The
 * data state decides between two views: null gives the opening button, anything else the full
 * section. The account and submission lines share one run function, which performs their operation
 * and then refreshes both this panel and the caller's data. The invitation form gets the action
 * and the load function directly, and reports its success text through setSuccess.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type PortalAdminData, portalService } from '@/core/portalService'
import type { ServiceResult } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { Acting } from '../acting'
import styles from './contractors.module.css'
import { InvitationForm } from './InvitationForm'
import { PortalUserLine } from './PortalUserLine'
import { SubmissionLine } from './SubmissionLine'

interface PortalAdminPanelProps extends Acting {
  contractorId: string
  canManage: boolean
}

/** Runs something in the portal's administration, under a key of its own, and loads it again. */
export type RunInPortal = (key: string, operation: () => Promise<ServiceResult<unknown>>) => Promise<boolean>

/** A contractor's accounts, and what they sent. It is read when somebody asks for it. */
export function PortalAdminPanel({ contractorId, canManage, action, onSaved }: PortalAdminPanelProps) {
  const { t } = useTranslation(['registers', 'common'])
  // Closing puts this back to null, so the next opening reads the data afresh.
  const [data, setData] = useState<PortalAdminData | null>(null)
  // Holds the message from the last invitation. It sits here and not in the form so that it can be
  // shown at the top of the section.
  const [success, setSuccess] = useState('')
  // Stores the data only on success, so a failed reload leaves the earlier lists on screen. The
  // answer is returned as well, because action.run takes the service result of the operation when
  // this is used for the first opening.
  const load = async () => {
    const answer = await portalService.adminData(contractorId)
    if (answer.success) setData(answer.data)
    return answer
  }

  // The hooks stand above this early return, since React needs them to run in the same order on
  // each render. Below it data is known to be present.
  if (!data) {
    return (
      <Button
        variant="ghost"
        loading={action.busy === `portal ${contractorId}`}
        onClick={() =>
          action.run(`portal ${contractorId}`, load, { failed: t('contractors.portal.loadError') })
        }
      >
        {t('contractors.portal.open')}
      </Button>
    )
  }

  // Clears the invitation message first, so that it doesn't stay beside the outcome of another
  // operation. Afterwards the panel's own load and the caller's onSaved start together, and the
  // returned promise covers both.
  const run: RunInPortal = (key, operation) => {
    setSuccess('')
    return action.run(key, operation, {
      failed: t('contractors.portal.sendError'),
      // What was accepted shows among the contractor's papers and workers, too.
      done: () => Promise.all([load(), onSaved()]),
    })
  }
  // Counts what still needs a decision, not the whole list: five submissions with two in
  // PENDING_REVIEW give 2 in the heading.
  const waiting = data.submissions.filter(({ status }) => status === 'PENDING_REVIEW').length
  return (
    <section className={styles.parts}>
      <strong>{t('contractors.portal.title')}</strong>
      {success && <p role="status">{success}</p>}
      <h4>{t('contractors.portal.accounts')}</h4>
      {data.users.length === 0 && <Note>{t('contractors.portal.none')}</Note>}
      <Lines>
        {data.users.map((user) => (
          <PortalUserLine key={user.id} user={user} canManage={canManage} busy={action.busy} run={run} />
        ))}
      </Lines>
      {canManage && (
        <InvitationForm contractorId={contractorId} action={action} onInvited={setSuccess} reload={load} />
      )}
      <Note>{t('contractors.portal.hint')}</Note>
      <h4>{t('contractors.portal.submissions', { count: waiting })}</h4>
      {data.submissions.length === 0 && <Note>{t('contractors.portal.none')}</Note>}
      <Lines>
        {data.submissions.map((submission) => (
          <SubmissionLine
            key={submission.id}
            submission={submission}
            canManage={canManage}
            busy={action.busy}
            run={run}
          />
        ))}
      </Lines>
      <ButtonRow>
        <Button size="sm" variant="ghost" onClick={() => setData(null)}>
          {t('common:close')}
        </Button>
      </ButtonRow>
    </section>
  )
}
