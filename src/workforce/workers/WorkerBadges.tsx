/*
 * Turns a worker's status, contractor standing, last medical exam and credential states into a row
 * of badges. Each obstacle is tested on its own, so several can stand side by side.
 */
import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Worker } from '../workerRecords'
import { countCredentials } from './workerViews'

/** What speaks against a worker's work today, or that nothing does. */
export function WorkerBadges({ worker }: { worker: Worker }) {
  const { t } = useTranslation(['workforce', 'hseRegisters'])
  const { status, contractorStatus, lastMedicalExam, requirementGaps } = worker
  const expired = countCredentials(worker, 'EXPIRED')
  const expiring = countCredentials(worker, 'EXPIRING')
  // A worker with two valid credentials and one expiring shows only the expiring badge. Gaps have
  // no badge here, yet they still keep the valid one away. Inactivity, the contractor and the exam
  // are not weighed, so the valid badge can stand beside theirs.
  const isValid = countCredentials(worker, 'VALID') > 0 && expired + expiring + requirementGaps.length === 0
  return (
    <>
      {status === 'INACTIVE' && <StatusBadge status="CLOSED">{t('workers.inactive')}</StatusBadge>}
      {contractorStatus !== null && contractorStatus !== 'ACTIVE' && (
        <StatusBadge status="EXPIRED">{t('hseRegisters:workers.contractorSuspended')}</StatusBadge>
      )}
      {lastMedicalExam?.result === 'UNFIT' && (
        <StatusBadge status="EXPIRED">{t('hseRegisters:workers.unfit')}</StatusBadge>
      )}
      {expired > 0 && <StatusBadge status="EXPIRED">{t('workers.expired', { count: expired })}</StatusBadge>}
      {expiring > 0 && (
        <StatusBadge status="EXPIRING_SOON">{t('workers.expiring', { count: expiring })}</StatusBadge>
      )}
      {isValid && <StatusBadge status="VALID">{t('workers.valid')}</StatusBadge>}
    </>
  )
}
