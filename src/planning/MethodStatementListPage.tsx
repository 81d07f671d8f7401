/*
 * Lists the method statements in a searchable table, where a click on a row opens that statement's
 * own page. Those whose role may author records can also open a form for a new one above the
 * table. A failed first load replaces the table with an offer to try again, while a failure with
 * rows already loaded is shown above them.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canAuthorRecords } from '@/core/roles'
import { useFinder } from '@/core/useFinder'
import { useLoaded } from '@/core/useLoaded'
import { useSearch } from '@/core/useSearch'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useSharedOnly } from '@/organisation/useSharedOnly'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { Table } from '@/ui/Table'
import { Toolbar } from '@/ui/Toolbar'
import { methodStatementRepository } from './methodStatementRepository'
import { NewStatementForm } from './methodStatements/NewStatementForm'
import { useStatementColumns } from './methodStatements/useStatementColumns'

/** How each job is done, step by step. */
export function MethodStatementListPage() {
  const { t } = useTranslation(['methodStatements', 'common'])
  const { profile } = useAuth()
  // Added to the message for an empty register only, not to the one for a search without results.
  const sharedOnly = useSharedOnly()
  const navigate = useNavigate()
  const { value, failure, loading, reload } = useLoaded(() =>
    methodStatementRepository.listMethodStatements(),
  )
  const columns = useStatementColumns()
  const [search, setSearch] = useSearch()
  // While the form is open the button that opens it is hidden, so there is one form at a time.
  const [isCreating, setCreating] = useState(false)
  const isFound = useFinder(search)
  // Searches title and project name. This is empty both before loading and when nothing matches,
  // so the table's empty message looks at `value` instead: with 5 statements loaded and 0 found it
  // says that there are no results, with 0 loaded that the register is empty.
  const found = (value ?? []).filter(({ title, projectName }) => isFound([title, projectName]))

  return (
    <PageLayout
      title={t('listTitle')}
      subtitle={t('listSubtitle')}
      actions={
        <RegisterReportButtons reportId="methodStatements" registers={() => import('./planningReports')} />
      }
    >
      {value && <ErrorMessage>{failure}</ErrorMessage>}
      <Toolbar lead={<SearchField label={t('common:search')} value={search} onChange={setSearch} />}>
        {canAuthorRecords(profile?.roleKey) && !isCreating && (
          <Button onClick={() => setCreating(true)}>
            <Plus size={16} aria-hidden />
            {t('newAction')}
          </Button>
        )}
      </Toolbar>
      {isCreating && (
        <Card>
          <NewStatementForm onClose={() => setCreating(false)} />
        </Card>
      )}
      {!value && failure ? (
        <NotLoaded onTryAgain={reload}>{t('loadError')}</NotLoaded>
      ) : (
        <Table
          columns={columns}
          data={found}
          getRowId={({ id }) => id}
          loading={loading && !value}
          emptyMessage={value?.length ? t('common:noResults') : `${t('empty')} ${sharedOnly}`}
          onRowClick={({ id }) => navigate(`/method-statements/${id}`)}
        />
      )}
    </PageLayout>
  )
}
