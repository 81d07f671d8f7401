/*
 * Asks for a reason, suspends the person and then shows what they leave behind, all in one window.
 * The form stays until a deactivation result arrives; from then on LeftBehind takes its place.
 * Both steps run through the same action, which the page owns, so its busy state covers them both.
 */
import { useState, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { peopleIdentityService, type DeactivationResult } from '../peopleIdentityService'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { Textarea } from '@/ui/Textarea'
import styles from './DeactivateDialog.module.css'
import { LeftBehind } from './LeftBehind'
import type { Member } from './loadMembers'

interface DeactivateDialogProps {
  member: Member
  /**
   * Passed on to LeftBehind, which looks here for somebody to take over approvals.
   */
  members: Member[]
  /** The page's own, which shows why something failed. */
  action: ReturnType<typeof useAction>
  onChanged: () => unknown
  onClose: () => void
}

/** Shuts somebody out who leaves, and hands over what waited for them. */
export function DeactivateDialog({ member, members, action, onChanged, onClose }: DeactivateDialogProps) {
  const { t } = useTranslation('people')
  const [reason, setReason] = useState('')
  // Null as long as the form is to be shown; setting it switches the window to the outcome.
  const [result, setResult] = useState<DeactivationResult | null>(null)

  async function handleSubmit(event: FormEvent) {
    // Keeps the browser from submitting the form itself and loading the page anew.
    event.preventDefault()
    // The reason is sent as typed; trimming only decides whether the button can be pressed, so one
    // of mere spaces is not enough.
    await action.run(member.id, () => peopleIdentityService.setUserStatus(member.id, 'suspended', reason), {
      done: (left) => {
        // The service's answer has two shapes, and the one with `success` belongs to reactivation.
        // Only the other has the counts that LeftBehind shows.
        if (!('success' in left)) setResult(left)
        return onChanged()
      },
    })
  }

  return (
    <Modal isOpen title={t('deactivate.title', { name: member.fullName })} onClose={onClose}>
      {result ? (
        <LeftBehind member={member} members={members} result={result} action={action} onClose={onClose} />
      ) : (
        <form onSubmit={handleSubmit}>
          <p className={styles.text}>{t('deactivate.explanation')}</p>
          <Textarea
            required
            name="deactivationReason"
            label={t('deactivate.reason')}
            value={reason}
            onChange={(event) => setReason(event.target.value)}
          />
          <Button type="submit" variant="danger" loading={action.busy !== null} disabled={!reason.trim()}>
            {t('deactivate.action')}
          </Button>
        </form>
      )}
    </Modal>
  )
}
