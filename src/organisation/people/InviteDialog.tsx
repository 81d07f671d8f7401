/*
 * Leads through an invitation in one window: first the form, then a message about how it went.
 * What the form hands over is kept in state, and its presence decides which of the two is shown.
 * The page is told at the same moment, while the window stays open until it is closed.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { InvitationForm } from './InvitationForm'
import styles from './InviteDialog.module.css'
import type { PeopleControls } from './peopleControls'

/** What to tell the owner once somebody is invited. */
export interface SentInvitation {
  email: string
  /** Why the mail did not leave. */
  warning: string
  /**
   * Why setting the job function failed although the invitation went through; empty when there is
   * nothing to tell.
   */
  failure: string
}

interface InviteDialogProps {
  controls: PeopleControls
  onInvited: () => void
  onClose: () => void
}

export function InviteDialog({ controls, onInvited, onClose }: InviteDialogProps) {
  const { t } = useTranslation('people')
  const [sent, setSent] = useState<SentInvitation | null>(null)

  // Also runs when the mail or the job function failed, since the invitation itself exists by then
  // and the page should know of it.
  function handleSent(invitation: SentInvitation) {
    setSent(invitation)
    onInvited()
  }

  return (
    <Modal isOpen title={t('invite.title')} onClose={onClose}>
      {sent ? (
        <InvitationSent {...sent} onClose={onClose} />
      ) : (
        <InvitationForm controls={controls} onSent={handleSent} />
      )}
    </Modal>
  )
}

/**
 * The success text stands in each case; the warning about the mail and the failure of the job
 * function are added below it and can appear together.
 */
function InvitationSent({ email, warning, failure, onClose }: SentInvitation & { onClose: () => void }) {
  const { t } = useTranslation(['people', 'common'])
  return (
    <div className={styles.sent} role="status">
      <strong>{t('invite.sentTitle')}</strong>
      <span>{t('invite.sentMessage', { email })}</span>
      {warning && <span className={styles.warning}>{warning}</span>}
      <ErrorMessage>{failure}</ErrorMessage>
      <Button fullWidth onClick={onClose}>
        {t('common:actions.close')}
      </Button>
    </div>
  )
}
