/*
 * Lists the approved plans that have not been superseded, so that one can be chosen for a new risk
 * assessment. A plan that already has a successor stays in the list, but its title is plain text
 * and a link leads to the next version instead. Choosing is plain navigation, and onClose serves
 * only the cancel button.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { moveFocusTo } from '@/ui/moveFocusTo'
import { Note } from '@/ui/Note'
import { methodStatementRepository } from '../methodStatementRepository'

/** The plans that may be assessed. */
export function StatementPicker({ onClose }: { onClose: () => void }) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  // The whole list is kept because a successor counts whatever its status. If approved plan a has
  // a draft b whose previousVersionId is a, the map gives b for a, and a cannot be started from.
  // First versions share the null key, which no plan's id looks up.
  const { value, loading } = useLoaded(() => methodStatementRepository.listMethodStatements())
  const approved = (value ?? []).filter(({ status, isSuperseded }) => status === 'APPROVED' && !isSuperseded)
  // An assessment of a version that is being revised would be out of date when it begins.
  const revisions = new Map(value?.map(({ id, previousVersionId }) => [previousVersionId, id]))
  // A div takes focus from script only with a tabIndex, and -1 keeps it out of the tab order.
  return (
    <div ref={moveFocusTo} tabIndex={-1}>
      <Card title={t('raSection.pickTitle')}>
        {loading ? (
          <LoadingState size="sm" />
        ) : (
          approved.length === 0 && <Note>{t('raSection.noApproved')}</Note>
        )}
        <Lines>
          {approved.map(({ id, title, projectName, version, createdAt }) => (
            <Line key={id}>
              {revisions.has(id) ? (
                <TranslatedText as="strong" text={title} />
              ) : (
                <Link to={`/risk-assessments/new/${id}`}>
                  <strong>
                    <TranslatedText text={title} />
                  </strong>
                </Link>
              )}
              <DotLine>
                {projectName || '—'}
                {`v${version}`}
                {formatShortDate(createdAt, i18n.language)}
                {revisions.has(id) && (
                  <Link to={`/method-statements/${revisions.get(id)}`}>{t('nextVersionLink')}</Link>
                )}
              </DotLine>
            </Line>
          ))}
        </Lines>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancelAction')}
        </Button>
      </Card>
    </div>
  )
}
