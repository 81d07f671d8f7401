import { useTranslation } from 'react-i18next'
import { afterPage } from '@/core/fetchedParts'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { PageLayout } from '@/ui/PageLayout'
import { isOnDeviceOnly } from '../repository/whereabouts'
import type { TaskDetail } from '../taskRepository'
import { ContextCard } from './ContextCard'
import styles from './detail.module.css'
import { ReadinessNotice } from './ReadinessNotice'
import { SyncCard } from './SyncCard'
import { TaskActions } from './TaskActions'
import { UnrecordedResults } from './UnrecordedResults'
import { useTaskReport } from './useTaskReport'

const TaskStatementsCard = afterPage(
  async () => (await import('@/planning/TaskStatementsCard')).TaskStatementsCard,
)
const TaskRecord = afterPage(async () => (await import('./TaskRecord')).TaskRecord)

interface LoadedTaskProps {
  task: TaskDetail
  reload: () => Promise<void>
}

export function LoadedTask({ task, reload }: LoadedTaskProps) {
  const { t } = useTranslation('tasks')
  const report = useTaskReport(task)
  const isOnline = useOnlineStatus()
  const isOnServer = !isOnDeviceOnly(task.id)

  return (
    <PageLayout
      title={<TranslatedText text={task.title} />}
      subtitle={task.description && <TranslatedText text={task.description} />}
      actions={<TaskActions taskId={task.id} isDeletable={isOnServer} report={report} />}
    >
      <ErrorMessage>{report.error}</ErrorMessage>
      <UnrecordedResults />
      <ReadinessNotice task={task} />
      <SyncCard task={task} />
      {isOnServer && isOnline && <TaskStatementsCard task={task} />}
      <ContextCard unread={task.unread} reload={reload} task={task} />
      <TaskRecord task={task} reload={reload} />
      <p className={styles.note}>{t('sourceNote')}</p>
    </PageLayout>
  )
}
