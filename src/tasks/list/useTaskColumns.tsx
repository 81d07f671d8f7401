/*
 * Describes the columns of a task list for the shared table: title, activity, sync state and date
 * of creation. The headers and cells follow the current language, so the columns are built anew in
 * each render.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import type { TableColumn } from '@/ui/Table'
import type { TaskSummary } from '../taskRepository'
import { SyncBadge } from './SyncBadge'

export function useTaskColumns(): TableColumn<TaskSummary>[] {
  const { t, i18n } = useTranslation(['tasks', 'help'])
  return [
    { key: 'title', header: t('columns.title'), render: ({ title }) => <TranslatedText text={title} /> },
    {
      key: 'activity',
      header: t('columns.activity'),
      width: '24%',
      onPhone: 'line',
      // An activity without a translated name shows its key instead of the path of the
      // translation.
      render: ({ activityKey }) =>
        t(`help:activities.items.${activityKey}.name`, { defaultValue: activityKey }),
    },
    {
      key: 'sync',
      header: t('columns.sync'),
      width: '19%',
      onPhone: 'state',
      // The cell stays empty for synced tasks, because the badge renders nothing for them.
      render: ({ syncStatus }) => <SyncBadge status={syncStatus} />,
    },
    {
      key: 'createdAt',
      header: t('columns.createdAt'),
      width: '17%',
      onPhone: 'line',
      render: ({ createdAt }) => formatShortDate(createdAt, i18n.language),
    },
  ]
}
