/*
 * Offers the next steps for a single emergency report and sends them to the backend itself. The
 * status comes from the `report` prop alone, so after a step the buttons change only when the
 * parent, told through `onChange`, passes a newer report down.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { safetyRecordsService, type EmergencyReport } from '../safetyRecordsService'

interface ReportActionsProps {
  report: EmergencyReport
  onChange: () => Promise<void>
}

/** What follows a report. Each waits for itself alone: nobody with two emergencies can wait for one of them. */
export function ReportActions({ report: { id, status }, onChange }: ReportActionsProps) {
  const { t } = useTranslation('records')
  const { run, busy, error } = useAction()
  // Gives back a handler instead of acting at once, so that `moveTo('RESOLVED')` can stand
  // directly in `onClick`. The status also serves as the action's name for `run`.
  const moveTo = (next: 'ACKNOWLEDGED' | 'RESOLVED') => () =>
    run(next, () => safetyRecordsService.updateEmergencyStatus(id, next), {
      failed: t('createError'),
      done: onChange,
    })
  return (
    <>
      <ButtonRow>
        {status === 'OPEN' && (
          <Button size="sm" loading={busy !== null} onClick={moveTo('ACKNOWLEDGED')}>
            {t('emergency.acknowledgeAction')}
          </Button>
        )}
        <Button size="sm" variant="ghost" loading={busy !== null} onClick={moveTo('RESOLVED')}>
          {t('emergency.resolveAction')}
        </Button>
      </ButtonRow>
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
