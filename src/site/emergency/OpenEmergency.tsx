/*
 * Shows one emergency that is not over yet: its description as a danger notice, who received it
 * and who reported it, and the buttons for the next step. A press goes through moveTo, which saves
 * the new status and then has the owner read the reports again, so the card changes through its
 * props and keeps no status of its own. Resolving takes a detour: the buttons give way to
 * ClosingEmergency, which hands back the people still missing.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatMoment } from '@/core/formatMoment'
import { canWriteRecords } from '@/core/roles'
import { TranslatedParts } from '@/core/TranslatedParts'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from './emergency.module.css'
import { safetyRecordsService, type EmergencyReport } from '@/registers/safetyRecordsService'
import { ClosingEmergency } from './ClosingEmergency'

interface OpenEmergencyProps {
  /**
   * Only OPEN offers the button for receiving it. The one for closing does not look at the status,
   * only at the reader's role.
   */
  report: EmergencyReport
  /** By the ids of who reported and received it. */
  names: Record<string, string>
  /**
   * Awaited after each attempt to change the status, whatever came of it.
   */
  onChange: () => Promise<void>
}

/** What goes on now, and its next step. Each waits for itself alone: two emergencies must not wait for each other. */
export function OpenEmergency({ report, names, onChange }: OpenEmergencyProps) {
  const { id, status, description, createdAt, reportedBy, receivedBy, receivedAt } = report
  const { t, i18n } = useTranslation('records')
  // Both times on the card use this one short form, in the reader's language.
  const when = (at: string) => formatMoment(at, i18n.language, 'short')
  const { profile } = useAuth()
  const { run, busy, error } = useAction()
  // Swaps the buttons for the closing form. Cancelling sets it back and sends nothing.
  const [isClosing, setClosing] = useState(false)
  // Saves the next status together with the description. The missing are given only when closing;
  // receiving leaves them undefined. Both buttons and the closing form look at whether busy is
  // null, so one step under way holds back the other.
  async function moveTo(next: 'ACKNOWLEDGED' | 'RESOLVED', missing?: string[]) {
    await run(next, () => safetyRecordsService.updateEmergencyStatus(id, next, description, missing), {
      failed: t('createError'),
    })
    // Also when it was refused: somebody may have called again.
    await onChange()
  }
  return (
    <Notice
      tone="danger"
      title={
        <span className={styles.now}>
          <TranslatedParts text={description} />
        </span>
      }
    >
      <DotLine>
        <StatusBadge status={status}>{t(`emergency.status.${status}`)}</StatusBadge>
        {receivedBy && names[receivedBy]}
        {receivedAt && when(receivedAt)}
      </DotLine>
      <DotLine>
        {names[reportedBy] && `${t('emergency.columns.reportedBy')} ${names[reportedBy]}`}
        {when(createdAt)}
      </DotLine>
      {isClosing ? (
        <ClosingEmergency
          emergencyId={id}
          isBusy={busy !== null}
          onResolve={(missing) => moveTo('RESOLVED', missing)}
          onCancel={() => setClosing(false)}
        />
      ) : (
        <ButtonRow areApart>
          {status === 'OPEN' && (
            <Button loading={busy !== null} onClick={() => moveTo('ACKNOWLEDGED')}>
              {t('emergency.acknowledgeAction')}
            </Button>
          )}
          {canWriteRecords(profile?.roleKey) && (
            <Button variant="ghost" disabled={busy !== null} onClick={() => setClosing(true)}>
              {t('emergency.resolveAction')}
            </Button>
          )}
        </ButtonRow>
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </Notice>
  )
}
