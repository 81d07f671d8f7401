import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Card } from '@/ui/Card'
import { SyncBadge } from '../list/SyncBadge'
import type { TaskDetail } from '../taskRepository'

/** Says of a task that only this device has why the server has it not. */
export function SyncCard({ task: { syncStatus, syncError } }: { task: TaskDetail }) {
  const { t } = useTranslation('tasks')
  if (syncStatus === 'synced') return null
  return (
    <Card>
      <SyncBadge status={syncStatus} />
      {syncStatus === 'pending_create' && <p>{t('offlineCreated')}</p>}
      <ErrorMessage>{syncStatus === 'sync_failed' && syncError}</ErrorMessage>
    </Card>
  )
}
