/*
 * Shows the contractor what he has sent so far: the day, the kind, a summary and a badge for how
 * far the review has come. Rows keep the order in which they arrive, and with no submissions a
 * note takes their place.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalOverview } from '@/core/portalService'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { SUBMISSION_BADGES } from '../contractors/submissionBadges'
import styles from './portal.module.css'

export function PortalSubmissions({ submissions }: { submissions: PortalOverview['submissions'] }) {
  // The wording of states and kinds lives in the registers namespace, which is why the keys below
  // carry that prefix.
  const { t, i18n } = useTranslation(['portal', 'registers'])
  // A reviewer's note is shown whenever there is one, whatever the status. The summary arrives as
  // ready text and is left out when blank. A new status needs a badge as well as a text.
  return (
    <Card title={t('submissions.title')}>
      <div className={styles.parts}>
        {submissions.length === 0 && <Note>{t('none')}</Note>}
        <Lines>
          {submissions.map(({ id, createdAt, kind, summary, status, reviewNote }) => (
            <Line
              key={id}
              end={
                <StatusBadge status={SUBMISSION_BADGES[status]}>
                  {t(`registers:contractors.portal.states.${status}`)}
                </StatusBadge>
              }
            >
              <DotLine>
                {formatShortDate(createdAt, i18n.language)}
                {t(`registers:contractors.portal.kinds.${kind}`)}
                {summary && <bdi>{summary}</bdi>}
              </DotLine>
              {reviewNote && <Note>{t('submissions.note', { note: reviewNote })}</Note>}
            </Line>
          ))}
        </Lines>
      </div>
    </Card>
  )
}
