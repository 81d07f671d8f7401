import { useTranslation } from 'react-i18next'
import { useFinder } from '@/core/useFinder'
import type { TaskSummary } from '../taskRepository'

/** The tasks whose title or activity contains what is searched for. */
export function useFoundTasks(tasks: TaskSummary[] | null, search: string): TaskSummary[] {
  const { t } = useTranslation('help')
  const isFound = useFinder(search)
  return (tasks ?? []).filter(({ title, activityKey }) =>
    isFound([title, t(`activities.items.${activityKey}.name`)]),
  )
}
