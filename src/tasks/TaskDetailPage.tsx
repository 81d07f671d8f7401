import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { LoadedTask } from './detail/LoadedTask'
import { taskRepository } from './taskRepository'

/** One task, with everything that is known about it. */
export function TaskDetailPage() {
  const { taskId = '' } = useParams()
  // Whatever was begun for one task ends with it.
  return <Task key={taskId} taskId={taskId} />
}

function Task({ taskId }: { taskId: string }) {
  const { t } = useTranslation(['tasks', 'taskResults', 'common', 'limits'])
  const { value: task, failure, loading, reload } = useLoaded(() => taskRepository.getTask(taskId))
  useEffect(() => {
    // Without a network, much of the task was missing.
    window.addEventListener('online', reload)
    return () => window.removeEventListener('online', reload)
  }, [reload])

  if (task && !failure) return <LoadedTask task={task} reload={reload} />
  return (
    <PageLayout title={t('taskTitle')}>
      {loading ? <LoadingState /> : <ErrorMessage>{t('loadError')}</ErrorMessage>}
    </PageLayout>
  )
}
