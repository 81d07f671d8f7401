/*
 * Takes the statement's id from the route, loads that statement and hands it to `LoadedStatement`.
 * Until there is one, the page shows a loading state, the message that it was not found, or an
 * offer to try again for other failures.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { methodStatementRepository, STATEMENT_NOT_FOUND } from './methodStatementRepository'
import { LoadedStatement } from './methodStatements/LoadedStatement'

/** One method statement: written, approved, and handed to the client. */
export function MethodStatementDetailPage() {
  const { methodStatementId = '' } = useParams()
  // Whatever was begun for one statement ends with it.
  return <Statement key={methodStatementId} id={methodStatementId} />
}

function Statement({ id }: { id: string }) {
  const { t } = useTranslation(['methodStatements', 'governance', 'policies', 'common'])
  const { value, failure, loading, reload } = useLoaded(() =>
    methodStatementRepository.getMethodStatement(id),
  )
  // Checked before `failure`, so a statement that is already there stays on screen when a reload
  // fails, and the failure is passed along to be shown with it.
  if (value) return <LoadedStatement statement={value} failure={failure} reload={reload} />
  return (
    <PageLayout title={t('detailTitle')}>
      {loading && <LoadingState />}
      {failure === STATEMENT_NOT_FOUND && <ErrorMessage>{failure}</ErrorMessage>}
      {failure && failure !== STATEMENT_NOT_FOUND && (
        <NotLoaded onTryAgain={reload}>{t('loadError')}</NotLoaded>
      )}
    </PageLayout>
  )
}
