import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useKnownTranslations } from '@/core/useKnownTranslations'
import type { TaskSummary } from '../taskRepository'

/** Without accents, vowel signs and hamzas, which people leave out when they search. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** The tasks whose title, as it was written or as it is shown, or whose activity contains what is searched for. */
export function useFoundTasks(tasks: TaskSummary[] | null, search: string): TaskSummary[] {
  const { t } = useTranslation('help')
  const translations = useKnownTranslations()
  const entries = useMemo(
    () =>
      (tasks ?? []).map((task) => ({
        task,
        words: plain(
          [task.title, translations.get(task.title), t(`activities.items.${task.activityKey}.name`)].join(
            ' ',
          ),
        ),
      })),
    [tasks, t, translations],
  )
  return useMemo(() => {
    const wanted = plain(search.trim())
    return entries.filter(({ words }) => words.includes(wanted)).map(({ task }) => task)
  }, [entries, search])
}
