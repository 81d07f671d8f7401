/*
 * Shows the method statements belonging to a task, each with its badge, version and a link. When
 * the task has none, those who may author records can have one drafted from it, and are taken to
 * the draft when it is ready. Errors of drafting and of loading are kept apart, since they come
 * from different hooks.
 */
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canAuthorRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { methodStatementRepository } from './methodStatementRepository'
import { StatementBadge } from './methodStatements/StatementBadge'

/** The method statements that were drafted from a task, the newest version first. */
export function TaskStatementsCard({ task }: { task: { id: string; title: string } }) {
  const { t } = useTranslation(['tasks', 'methodStatements'])
  const { profile } = useAuth()
  const navigate = useNavigate()
  const { run, busy, error } = useAction()
  // The id is given as a dependency so that the list is read again when the same card is shown
  // another task.
  const { value, failure, reload } = useLoaded(() => methodStatementRepository.listByTask(task.id), [task.id])

  // Passes the task's title along with its id. The new statement is opened directly, so the list
  // here needs no reload.
  const handleDraft = () =>
    run('draft', () => methodStatementRepository.draftFromTask(task.id, task.title), {
      failed: t('methodStatementDraftError'),
      done: ({ methodStatementId }) => navigate(`/method-statements/${methodStatementId}`),
    })

  // The draft button depends on a length of exactly 0. While loading, or after a failed read, the
  // value is undefined and nothing is offered, so a statement that merely could not be read does
  // not invite a second draft.
  return (
    <Card title={t('methodStatementTitle')}>
      <ErrorMessage>{error}</ErrorMessage>
      {!value &&
        (failure ? <NotLoaded onTryAgain={reload}>{t('unread')}</NotLoaded> : <LoadingState size="sm" />)}
      <Lines>
        {value?.length === 0 && (
          <Line
            end={
              canAuthorRecords(profile?.roleKey) && (
                <Button loading={busy !== null} onClick={handleDraft}>
                  {t('draftMethodStatementAction')}
                </Button>
              )
            }
          >
            <Note>{t('noMethodStatement')}</Note>
          </Line>
        )}
        {value?.map((statement) => (
          <Line key={statement.id} end={<StatementBadge statement={statement} />}>
            <Link to={`/method-statements/${statement.id}`}>
              <TranslatedText text={statement.title} />
              {` · v${statement.version}`}
            </Link>
          </Line>
        ))}
      </Lines>
    </Card>
  )
}
