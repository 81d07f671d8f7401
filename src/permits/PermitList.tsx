import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useSearchParams } from 'react-router'
import { FailureText } from '@/core/FailureText'
import { RefusalAhead } from '@/core/RefusalAhead'
import { useMyIdentity } from '@/organisation/useMyIdentity'
import { Button } from '@/ui/Button'
import { Choice } from '@/ui/Choice'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { Note } from '@/ui/Note'
import { RecordList } from '@/ui/RecordList'
import { Toolbar } from '@/ui/Toolbar'
import { PermitEntry } from './card/PermitEntry'
import { awaitsHandback, isLive, isWorking, type PermitLine } from './permitRecords'
import { RegisterBoard } from './RegisterBoard'
import type { PermitPage } from './usePermitPage'

const VIEWS = ['LIVE', 'REGISTER', 'ALL'] as const
type View = (typeof VIEWS)[number]

interface PermitListProps {
  page: PermitPage
  /** Opens a permit's form at a step, or that of a new one. */
  onFillIn: (permitId: string | null, step?: number) => void
}

export function PermitList({ page, onFillIn }: PermitListProps) {
  const { t } = useTranslation('permits')
  const [query] = useSearchParams()
  const { state } = useLocation()
  const { identity } = useMyIdentity()
  const [view, setView] = useState<View>(
    query.get('view') === 'REGISTER' && !page.focusedId && !page.leftId ? 'REGISTER' : 'LIVE',
  )
  const { permits, all, me, hasAnswered, isMissing } = page
  const isPartial = view === 'ALL' && hasAnswered && !isMissing && !all.isWhole
  const [focusedId, setFocusedId] = useState(page.focusedId)
  const linked = permits.find(({ id }) => id === focusedId)
  const [lastLinked, setLastLinked] = useState(linked)
  if (linked && linked !== lastLinked) setLastLinked(linked)
  // One of the archive is among the current ones only while its card is open.
  const isFolded = !linked && lastLinked && !isLive(lastLinked.status)

  /** Somebody in danger, stopped work, what waits for the reader or ends unless taken over, then work that goes on. */
  const urgencyOf = (permit: PermitLine) =>
    [
      isWorking(permit.status),
      (permit.currentStage !== null && permit.currentAssignee === me?.id) ||
        permit.status === 'HANDOVER_REQUIRED',
      permit.status === 'SUSPENDED',
      permit.dangerAlone,
    ].findLastIndex(Boolean)
  // They stay where they are while the reader acts on them: nothing moves under a finger.
  const [urgency, setUrgency] = useState<Map<string, number> | null>(null)
  if (!urgency && hasAnswered && !isMissing && permits.length > 0)
    setUrgency(new Map(permits.map((one) => [one.id, urgencyOf(one)])))
  const rank = ({ id }: PermitLine) => (id === focusedId ? Infinity : (urgency?.get(id) ?? -1))
  const shown = (
    view === 'ALL'
      ? all.permits
      : (isFolded ? [lastLinked, ...permits] : permits).filter(
          (permit) =>
            isLive(permit.status) ||
            awaitsHandback(permit) ||
            // Their time may be over, and they are not back.
            permit.dangerAlone ||
            // Whoever closes one, or follows a link to it, sees that it is closed, and not that it is gone.
            permit.id === page.openId ||
            permit.id === focusedId,
        )
  ).toSorted((one, other) => rank(other) - rank(one))

  return (
    <>
      {state?.isTurnedAway && <Notice tone="warning" title={t('turnedAway')} />}
      <Toolbar
        lead={
          hasAnswered &&
          !isMissing && (
            <Note>{t('liveNow', { count: permits.filter(({ status }) => isWorking(status)).length })}</Note>
          )
        }
      >
        {page.canWrite && identity?.jobFunction !== 'CONTRACTOR_SAFETY_OFFICER' && (
          <Button onClick={() => onFillIn(null)}>
            <Plus size={16} aria-hidden />
            {t('new')}
          </Button>
        )}
      </Toolbar>
      <Choice
        label={t('title')}
        options={VIEWS.map((value) => ({ value, label: t(`filter.${value}`), tone: 'neutral' }))}
        value={view}
        onChange={(chosen) => {
          setView(chosen)
          setUrgency(null)
          if (chosen === 'ALL') all.ask()
        }}
      />
      {page.isGone && <RefusalAhead>PERMIT NOT FOUND</RefusalAhead>}
      {!hasAnswered && <LoadingState />}
      {page.failure && (
        <NotLoaded onTryAgain={page.reload}>
          <FailureText>{page.failure}</FailureText>
        </NotLoaded>
      )}
      {hasAnswered && !isMissing && view === 'REGISTER' && (
        <RegisterBoard
          page={page}
          onOpen={(permitId) => {
            page.setOpenId(permitId)
            setFocusedId(permitId)
            setView('LIVE')
          }}
        />
      )}
      {hasAnswered &&
        !isMissing &&
        !isPartial &&
        !page.openId &&
        view !== 'REGISTER' &&
        shown.length === 0 && <EmptyState message={t('empty')} />}
      {view !== 'REGISTER' && shown.length > 0 && (
        <RecordList>
          {shown.map((permit) => (
            <PermitEntry
              key={permit.id}
              permit={permit}
              page={page}
              isFocused={permit.id === focusedId || permit.id === page.leftId}
              // What may still be entered after it was sent stands on the second step.
              onFillIn={() => onFillIn(permit.id, permit.status === 'DRAFT' ? 0 : 1)}
            />
          ))}
        </RecordList>
      )}
      {isPartial &&
        (all.hasFailed ? <NotLoaded onTryAgain={all.reload}>{t('loadError')}</NotLoaded> : <LoadingState />)}
    </>
  )
}
