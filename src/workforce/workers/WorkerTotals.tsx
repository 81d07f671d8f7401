/*
 * Sums up the active workers above the register and offers the views that narrow it. The counts
 * use the same isInView test as the views themselves, and the chosen view is held by the caller,
 * which gets each new choice through onView.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Toolbar } from '@/ui/Toolbar'
import type { CompetencyRequirement, Worker } from '../workerRecords'
import { isInView, WORKER_VIEWS } from './workerViews'

interface WorkerTotalsProps {
  workers: Worker[]
  requirements: CompetencyRequirement[]
  view: string
  onView: (view: string) => void
}

/** How the active workers stand, and which of them the list shows. */
export function WorkerTotals({ workers, requirements, view, onView }: WorkerTotalsProps) {
  const { t, i18n } = useTranslation('workforce')
  // Filtered here because isInView lets inactive workers through for 'ALL'; the total leaves them
  // out.
  const active = workers.filter(({ status }) => status === 'ACTIVE')
  // Counts workers, not credentials: somebody with two expired and one expiring adds one to each
  // of the two numbers.
  const countIn = (wanted: string) => active.filter((worker) => isInView(worker, wanted)).length
  const [expired, expiring] = [countIn('EXPIRED'), countIn('EXPIRING')]
  // The keys are widened to string so that a requirement's id can join the list below.
  const options = WORKER_VIEWS.map((key) => ({ value: key as string, label: t(`workers.views.${key}`) }))
  const missed = requirements.find(({ id }) => id === view)
  // A requirement is offered only while it is the current view, so that the choice can show what
  // is selected.
  if (missed) options.push({ value: view, label: textIn(i18n.language, missed.titleEn, missed.titleAr) })

  return (
    <Toolbar
      lead={
        <DotLine>
          {t('workers.total', { count: active.length })}
          {expired > 0 ? (
            <Emphasis tone="danger">{t('workers.withExpired', { count: expired })}</Emphasis>
          ) : (
            t('workers.withExpired', { count: expired })
          )}
          {expiring > 0 ? (
            <Emphasis tone="warning">{t('workers.withExpiring', { count: expiring })}</Emphasis>
          ) : (
            t('workers.withExpiring', { count: expiring })
          )}
        </DotLine>
      }
    >
      <Choice
        size="sm"
        label={t('workers.view')}
        options={options.map((option) => ({ ...option, tone: 'neutral' }))}
        value={view}
        onChange={onView}
      />
    </Toolbar>
  )
}
