/*
 * Shows nothing for a synced task, a failure badge for a failed sync and a pending badge for every
 * other status.
 */
import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import type { TaskSyncStatus } from '../taskRepository'

/** Marks a task that only this device has. */
export function SyncBadge({ status }: { status: TaskSyncStatus }) {
  const { t } = useTranslation('tasks')
  if (status === 'synced') return null
  // A status added to the type later would read as pending here.
  return status === 'sync_failed' ? (
    <StatusBadge status="FAILED">{t('syncFailed')}</StatusBadge>
  ) : (
    <StatusBadge status="PENDING">{t('pendingSync')}</StatusBadge>
  )
}
