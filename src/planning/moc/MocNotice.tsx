/*
 * Picks at most one notice for a change from its status: how it ended, what is missing before it
 * can be implemented, or what is missing before it can be closed. The missing items are built as
 * texts or false, filtered, and handed to `Missing`. A draft gets no notice, nor does a submitted
 * change that is not an emergency.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Notice } from '@/ui/Notice'
import { MOC_REVIEW_ITEMS, type MocRecord } from '../mocRepository'
import { awaitsDecision, isInReview, reviewed } from './mocSteps'

/** What still stands between a change and its next step, or how it ended. */
export function MocNotice({ change }: { change: MocRecord }) {
  const { t } = useTranslation('moc')
  const { status, impactsOpen, impactsUndecided, openActions } = change
  // The keys also serve as the list of ended statuses, because `in` tests them below. A key added
  // here would therefore turn its status into an ended one.
  const ended = { REJECTED: change.decisionNote, CANCELLED: change.cancelNote, CLOSED: change.closureNote }
  if (status in ended) {
    return (
      <Notice
        tone={status === 'REJECTED' ? 'danger' : 'info'}
        title={
          change.temporaryOutcome
            ? `${t(`status.${status}`)} · ${t(`outcome.${change.temporaryOutcome}`)}`
            : t(`status.${status}`)
        }
      >
        <TranslatedText text={ended[status as keyof typeof ended]} />
      </Notice>
    )
  }
  if (isInReview(change)) {
    // A "no" is not counted: four YES, one NA and one NO give 5/6, and the review stays on the
    // list.
    const answered = reviewed(change)
    const missing = [
      answered < MOC_REVIEW_ITEMS.length && `${t('section.review')}: ${answered}/${MOC_REVIEW_ITEMS.length}`,
      impactsUndecided > 0 && `${t('impacts.undecided')}: ${impactsUndecided}`,
    ].filter(Boolean)
    return <Missing title={t('before.IMPLEMENT')} none={t('before.ready')} items={missing} />
  }
  if (status === 'IMPLEMENTED') {
    // The first item applies to a change that was implemented before approval and has no
    // `decidedAt` yet.
    const missing = [
      awaitsDecision(change) && t('status.SUBMITTED'),
      openActions > 0 && t('openActions', { count: openActions }),
      impactsOpen > 0 && t('impacts.openCount', { count: impactsOpen }),
    ].filter(Boolean)
    return <Missing title={t('before.CLOSE')} items={missing} />
  }
  return null
}

interface MissingProps {
  title: string
  /** What it means that nothing is missing. */
  none?: string
  items: (string | false)[]
}

/**
 * An empty list gives a success notice only if `none` is passed. The check before implementing
 * passes it; the one before closing does not and shows nothing.
 */
function Missing({ title, none, items }: MissingProps) {
  if (items.length === 0) return none ? <Notice tone="success" title={none} /> : null
  return (
    <Notice tone="warning" title={title}>
      <ul>
        {items.map((item) => (
          <li key={String(item)}>{item}</li>
        ))}
      </ul>
    </Notice>
  )
}
