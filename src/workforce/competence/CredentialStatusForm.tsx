/*
 * Asks for a reason and then withdraws, suspends, reinstates or revokes one credential. The
 * buttons share the reason and the page's one action, and which of them appear depends on the
 * credential's status and on canManage.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'
import type { WorkerCredential } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'
import styles from './competence.module.css'

interface CredentialStatusFormProps extends Acting {
  credential: WorkerCredential
  canManage: boolean
  onClose: () => void
}

/** Takes a credential from a worker, or gives it back, for a reason. */
export function CredentialStatusForm(props: CredentialStatusFormProps) {
  const { credential, canManage, action, onSaved, failed, onClose } = props
  const { id, status } = credential
  const { t } = useTranslation(['workforce', 'common'])
  // Spaces alone leave the buttons disabled. Otherwise the reason is sent as typed, without
  // trimming.
  const [reason, setReason] = useState('')

  // The name serves as the step to take and, with the id, as the key of the running action. The id
  // is needed because the action is shared: without it, suspending one credential would show the
  // same button as loading on another open form. WITHDRAW has a repository call of its own; the
  // other three set a status.
  const button = (name: 'WITHDRAW' | 'SUSPEND' | 'REINSTATE' | 'REVOKE', label: string) => (
    <Button
      size="sm"
      variant={name === 'REINSTATE' ? 'primary' : 'ghost'}
      disabled={reason.trim() === ''}
      loading={action.busy === `${name} ${id}`}
      onClick={() =>
        action.run<unknown>(
          `${name} ${id}`,
          () =>
            name === 'WITHDRAW'
              ? workforceRepository.withdrawCredential(id, reason)
              : workforceRepository.setCredentialStatus(id, name, reason),
          {
            failed,
            // Closes the form first, then returns the promise of the reload.
            done: () => {
              onClose()
              return onSaved()
            },
          },
        )
      }
    >
      {label}
    </Button>
  )

  // An active credential offers a writer WITHDRAW, and a manager SUSPEND and REVOKE besides. A
  // suspended one offers REINSTATE without asking canManage here, because CredentialLine opens the
  // form for managers alone in that case.
  return (
    <div className={styles.change}>
      <TextField
        name={`reason-${id}`}
        label={t('cred.reason')}
        value={reason}
        onChange={({ target }) => setReason(target.value)}
      />
      <ButtonRow areApart>
        {status === 'ACTIVE' && button('WITHDRAW', t('cred.withdraw'))}
        {status === 'ACTIVE' && canManage && button('SUSPEND', t('cred.action.SUSPEND'))}
        {status === 'SUSPENDED' && button('REINSTATE', t('cred.action.REINSTATE'))}
        {canManage && button('REVOKE', t('cred.action.REVOKE'))}
        <Button size="sm" variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </div>
  )
}
