/*
 * Shows the tasks in a table that can be searched, with ways to open one or to plan a new one. The
 * loaded list goes through the search before it reaches the table, while the message for an empty
 * table is chosen from the unfiltered list and the failure.
 */
import { Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { useSearch } from '@/core/useSearch'
import { useSharedOnly } from '@/organisation/useSharedOnly'
import { Button } from '@/ui/Button'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { Table } from '@/ui/Table'
import { Toolbar } from '@/ui/Toolbar'
import { useFoundTasks } from './list/useFoundTasks'
import { useTaskColumns } from './list/useTaskColumns'
import { taskRepository } from './taskRepository'

export function TasksListPage() {
  const { t, i18n } = useTranslation(['tasks', 'common', 'help'])
  const navigate = useNavigate()
  // Loaded again when the language changes, as titles may be shown translated.
  const { value, failure, loading } = useLoaded(() => taskRepository.listTasks(), [i18n.language])
  const [search, setSearch] = useSearch()
  const found = useFoundTasks(value, search)
  const sharedOnly = useSharedOnly()
  const none = failure ? t('listUnknown') : `${t('empty')} ${sharedOnly}`
  // Judged by what was loaded, not by what was found: with 5 tasks loaded and none matching the
  // search, it says that there are no results. With 0 loaded, it says that there are no tasks, or
  // after a failure that this is unknown.
  const notice = value?.length ? t('common:noResults') : none

  return (
    <PageLayout
      title={t('listTitle')}
      subtitle={t('listSubtitle')}
      actions={
        <Button onClick={() => navigate('/tasks/new')}>
          <Plus size={16} aria-hidden />
          {t('newTaskAction')}
        </Button>
      }
    >
      <ErrorMessage>{failure && t('listLoadError')}</ErrorMessage>
      <Toolbar lead={<SearchField label={t('searchLabel')} value={search} onChange={setSearch} />} />
      <Table
        columns={useTaskColumns()}
        data={found}
        getRowId={({ id }) => id}
        loading={loading}
        emptyMessage={notice}
        onRowClick={({ id }) => navigate(`/tasks/${id}`, { state: { isFromList: true } })}
      />
    </PageLayout>
  )
}
