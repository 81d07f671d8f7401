/*
 * Draws one permit as an entry of the list: badges and warnings on its line, and the card beneath
 * once it is open. Which entry is open is kept by the page, so opening one closes another. The
 * body waits until the permit is whole, and shows a loading state or, after a failure, UnreadCard
 * instead. The card's code is imported apart from the list, and a flag in this module tells the
 * entries when it has arrived.
 */
import { useTranslation } from 'react-i18next'
import { beforeOpened } from '@/core/fetchedParts'
import { now } from '@/core/clock'
import { FailureText } from '@/core/FailureText'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { FromTo } from '@/ui/FromTo'
import { LoadingState } from '@/ui/LoadingState'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { PERMIT_BADGES } from '../permitBadges'
import { isWhole, isWorking, type PermitLine, realBlockers } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'
import { StopReason } from './StopReason'

/**
 * Shared by all entries and never set back. Changing it draws nothing by itself; an entry sees the
 * new value when it next renders. Until then the line goes on telling why the work is stopped, so
 * the reason is not lost while the card is still on its way.
 */
let isCardFetched = false
/**
 * The flag is set inside the loader because it has to turn true with the arrival of the module. A
 * plain import of the card elsewhere in this module would load it with the list.
 */
const PermitCard = beforeOpened(async () => {
  const card = await import('./PermitCard')
  isCardFetched = true
  return card.PermitCard
})
const UnreadCard = beforeOpened(async () => (await import('./UnreadCard')).UnreadCard)

/**
 * HEALTHY and SUSPENDED_BLOCKED are sorted out before the lookup, so a further state of health
 * needs either an entry here or a place in that condition.
 */
const HEALTH_BADGES = {
  ATTENTION_REQUIRED: 'EXPIRING_SOON',
  REVALIDATION_REQUIRED: 'EXPIRED',
} as const

/** How long the work may still go on, in hours and minutes. */
function timeLeft(until: string) {
  // Rounded to whole minutes and held at zero once the time has passed. With 95.4 minutes left
  // this is 95, which gives 1 hour and 35 minutes.
  const minutes = Math.max(0, Math.round((Date.parse(until) - now()) / 60_000))
  return { h: Math.floor(minutes / 60), m: minutes % 60 }
}

interface PermitEntryProps {
  /**
   * Either the short line or the whole permit; isWhole tells them apart.
   */
  permit: PermitLine
  page: PermitPage
  /** The reader has asked for this one. */
  isFocused: boolean
  onFillIn: () => void
}

/** A permit in the list, which unfolds to all that is known of it. */
export function PermitEntry({ permit, page, isFocused, onFillIn }: PermitEntryProps) {
  const { t } = useTranslation('permits')
  const { id, status, health, currentStage, currentAssignee, maxActiveUntil, area } = permit
  const { dangerAlone, graceEndsAt, fireWatchUntil, overlapCount = 0 } = permit
  // Toggling sets the page's openId to this id, or to null if the entry is open already.
  const isOpen = page.openId === id
  // An APPROVED permit with none of these is said to await its prestart; with 2 of them the count
  // stands there instead.
  const blockers = realBlockers(permit).length
  // It also ended a permit before its time where nobody took over, or was given before the work has begun.
  const stopped =
    ['SUSPENDED', 'EXPIRED', 'APPROVED', 'READY'].includes(status) &&
    // The open card begins with it.
    !(status === 'SUSPENDED' && isOpen && isWhole(permit) && isCardFetched) &&
    (permit.suspendedReason ?? permit.closureReason)
  // In the body isWhole is asked before the failure. A permit that has been read therefore keeps
  // its card when something fails later, and the failure is told on the line above it. The check
  // also narrows the type to the whole permit that the card needs.
  return (
    <RecordEntry
      id={`permit-${id}`}
      isFocused={isFocused}
      isOpen={isOpen}
      onToggle={() => page.setOpenId(isOpen ? null : id)}
      title={`${permit.permitNumber} · ${t(`type.${permit.permitType}`)}`}
      state={
        <>
          {currentStage && currentAssignee === page.me?.id && (
            <StatusBadge status="PENDING" isCall>
              {t('route.yourStep')}
            </StatusBadge>
          )}
          {dangerAlone && (
            <StatusBadge status="REJECTED">
              {t(dangerAlone === 'HELP' ? 'extras.checkin.HELP' : 'extras.missed')}
            </StatusBadge>
          )}
          <StatusBadge status={PERMIT_BADGES[status]}>{t(`status.${status}`)}</StatusBadge>
          {health && health !== 'HEALTHY' && health !== 'SUSPENDED_BLOCKED' && (
            <StatusBadge status={HEALTH_BADGES[health]}>{t(`health.${health}`)}</StatusBadge>
          )}
        </>
      }
      about={<TranslatedText text={permit.description} />}
      details={
        <DotLine>
          {isOpen && page.failure && (
            <Emphasis tone="danger">
              <FailureText>{page.failure}</FailureText>
            </Emphasis>
          )}
          {blockers > 0 && <Emphasis tone="danger">{t('blockersCount', { count: blockers })}</Emphasis>}
          {status === 'APPROVED' && blockers === 0 && (
            <Emphasis tone="warning">
              {[t('life.awaitsPrestart'), t('route.waitingFor', { name: t('life.prestartBy') })].join(' · ')}
            </Emphasis>
          )}
          {permit.hasConflict && <Emphasis tone="danger">{t('trigger.SIMOPS_CONFLICT')}</Emphasis>}
          {stopped && (
            <Emphasis tone="danger">
              <StopReason reason={stopped} />
            </Emphasis>
          )}
          {status === 'HANDOVER_REQUIRED' && graceEndsAt && (
            <Emphasis tone="danger">{t('life.graceEnds', { date: page.when(graceEndsAt) })}</Emphasis>
          )}
          {fireWatchUntil && (
            <Emphasis tone="warning">
              {t('details.fireWatchUntil', { time: page.when(fireWatchUntil) })}
            </Emphasis>
          )}
          {isWorking(status) && maxActiveUntil && (
            <Emphasis tone="warning">{t('life.remaining', timeLeft(maxActiveUntil))}</Emphasis>
          )}
          {area && <TranslatedText text={area} />}
          <FromTo {...page.period(permit)} />
          {overlapCount > 0 && (
            <Emphasis tone="warning">{t('overlapsCount', { count: overlapCount })}</Emphasis>
          )}
        </DotLine>
      }
    >
      {isWhole(permit) ? (
        <PermitCard permit={permit} page={page} onFillIn={onFillIn} />
      ) : page.failure ? (
        <UnreadCard permit={permit} page={page} />
      ) : (
        <LoadingState />
      )}
    </RecordEntry>
  )
}
