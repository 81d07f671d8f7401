/*
 * Lists the risk assessments of all method statements, with a search and a way to start a new one.
 * The whole list is loaded once and filtered in the browser. Starting a new one opens a picker for
 * the statement it is based on, offered just to those who may author records.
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
import { useSharedOnly } from '@/organisation/useSharedOnly'
import { Button } from '@/ui/Button'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { Table } from '@/ui/Table'
import { Toolbar } from '@/ui/Toolbar'
import { methodStatementRepository } from './methodStatementRepository'
import { StatementPicker } from './riskAssessments/StatementPicker'
import { useAssessmentColumns } from './riskAssessments/useAssessmentColumns'

/** What can go wrong in each planned job. */
export function RiskAssessmentsPage() {
  const { t } = useTranslation(['methodStatements', 'common'])
  const { profile } = useAuth()
  const sharedOnly = useSharedOnly()
  const navigate = useNavigate()
  const { value, failure, loading, reload } = useLoaded(() =>
    methodStatementRepository.listAllRiskAssessments(),
  )
  const columns = useAssessmentColumns()
  const [search, setSearch] = useSearch()
  const [isPicking, setPicking] = useState(false)
  const isFound = useFinder(search)
  // Before the first load this is an empty list. The search looks at the statement's title and the
  // project, so columns showing anything else are not searched.
  const found = (value ?? []).filter(({ methodStatementTitle, project }) =>
    isFound([methodStatementTitle, project]),
  )

  // A failure replaces the table when nothing was loaded, but stands above it when older rows can
  // still be shown. The empty message depends on the unfiltered list: rows that exist but do not
  // match give "no results", while none at all gives the empty text. A click on a DRAFT with id a1
  // opens /risk-assessments/a1, and on any other status /risk-assessments/a1/document.
  return (
    <PageLayout title={t('raSection.title')} subtitle={t('raSection.subtitle')}>
      {value && <ErrorMessage>{failure}</ErrorMessage>}
      <Toolbar lead={<SearchField label={t('common:search')} value={search} onChange={setSearch} />}>
        <Button variant="ghost" onClick={() => navigate('/risk-assessments/library')}>
          {t('pastLib.title')}
        </Button>
        {canAuthorRecords(profile?.roleKey) && !isPicking && (
          <Button onClick={() => setPicking(true)}>
            <Plus size={16} aria-hidden />
            {t('raSection.createAction')}
          </Button>
        )}
      </Toolbar>
      {isPicking && <StatementPicker onClose={() => setPicking(false)} />}
      {!value && failure ? (
        <NotLoaded onTryAgain={reload}>{t('loadError')}</NotLoaded>
      ) : (
        <Table
          columns={columns}
          data={found}
          getRowId={({ id }) => id}
          loading={loading && !value}
          emptyMessage={value?.length ? t('common:noResults') : `${t('raSection.empty')} ${sharedOnly}`}
          onRowClick={({ id, status }) =>
            navigate(`/risk-assessments/${id}${status === 'DRAFT' ? '' : '/document'}`)
          }
        />
      )}
    </PageLayout>
  )
}
