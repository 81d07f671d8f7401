import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatMoment } from '@/core/formatMoment'
import { canWritePermits, isOwnerOrAdmin } from '@/core/roles'
import { fail, ok, type ServiceResult, UNANSWERED } from '@/core/serviceResult'
import { dateLocaleFor } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOpenRecord } from '@/core/useOpenRecord'
import { useInSight } from '@/core/useSeenAgain'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { describeRefusal } from './blockerText'
import { isLive, type PermitLine, standingOf } from './permitRecords'
import { permitExtrasService } from './permitExtrasService'
import { subscribePermitNews } from './permitNews'
import { permitRepository } from './permitRepository'
import { stopCalls } from './urgentCalls'
import { useAllPermits } from './useAllPermits'

const OPEN_PERMIT_POLL_MS = 20_000

/**
 * What the parts of the permits' page share: the permits, who is reading, and one action at a time. `writtenId` is the
 * permit whose form is open.
 */
export function usePermitPage(writtenId?: string | null) {
  const { t, i18n } = useTranslation('permits')
  const { profile } = useAuth()
  const { focusedId, leftId, openId, setOpenId } = useOpenRecord(writtenId)
  const { run, busy, error, setError } = useAction()
  const [changes, setChanges] = useState(0)
  // A woken phone has no network yet. Where a second answer is lost, the list says that it may be old.
  const lost = useRef(0)
  const permits = useLoaded(async (shown?: PermitLine[] | null) => {
    const answer = await permitRepository.listCurrent(shown)
    if (answer.code !== UNANSWERED) lost.current = 0
    else if ((lost.current += 1) > 1) return fail(answer.message)
    return answer
  })
  // The list has lines. An open card reads its whole permit, which may be finished for so long that it is not listed.
  const opened = useLoaded(async () => (openId ? permitRepository.read(openId) : ok(undefined)), [openId])
  const open = opened.value
  const listed = permits.value?.find(({ id }) => id === openId)
  const current = useMemo(() => {
    const lines = permits.value ?? []
    // Whoever comes back to a permit finds it where it stands in the list.
    if (!open || (leftId && !focusedId && !permits.hasAnswered)) return lines
    const place = lines.findIndex(({ id }) => id === open.id)
    return place < 0 ? [open, ...lines] : lines.with(place, open)
  }, [permits.value, permits.hasAnswered, open, leftId, focusedId])
  const all = useAllPermits(current)
  const plans = useLoaded(() => permitRepository.listIsolationPlans())
  const site = useLoaded(() => permitExtrasService.readSite())
  const names = useLoaded(async () => ok(await safetyRecordsService.memberNames()))

  const reloadPermits = permits.reload
  const reloadOpened = opened.reload
  const reloadPlans = plans.reload
  const reload = useCallback(
    () => Promise.all([reloadPermits(), reloadOpened(), reloadPlans()]),
    [reloadPermits, reloadOpened, reloadPlans],
  )

  // A phone, be it in a hand or just out of a pocket, must not show work as allowed that somebody has stopped meanwhile.
  useInSight<PermitLine[]>(
    async (take, isInSight) => (await permits.refresh(take, isInSight)) && lost.current === 0,
  )
  useEffect(() => {
    const isSeen = () => document.visibilityState === 'visible'
    const handleSight = () => isSeen() && void Promise.all([reloadOpened(), reloadPlans()])
    const unsubscribe = subscribePermitNews(() => isSeen() && void reload())
    document.addEventListener('visibilitychange', handleSight)
    return () => {
      unsubscribe()
      document.removeEventListener('visibilitychange', handleSight)
    }
  }, [reload, reloadOpened, reloadPlans])

  // Whoever has no part in a permit gets no notice of it.
  const shown = open ?? listed
  const standing = standingOf(shown)
  const mayChange = shown && isLive(shown.status)
  // Why what is shown may be old, or is missing.
  const failure = permits.failure || opened.failure
  useEffect(() => {
    if (!openId || !mayChange) return
    let isLost = false
    const timer = setInterval(async () => {
      if (document.visibilityState !== 'visible') return
      const { success, data } = await permitRepository.read(openId)
      const isLostAgain = !success && isLost
      isLost = !success
      // Where a second answer is lost, loading says that what is shown may be old. That moves what stands below.
      if (isLostAgain || (success && (failure || standingOf(data) !== standing))) void reload()
    }, OPEN_PERMIT_POLL_MS)
    return () => clearInterval(timer)
  }, [openId, mayChange, standing, failure, reload])

  // Its card may be closed by the time that a stop of work has arrived.
  const stops = stopCalls.useCalls().waiting.length
  useEffect(() => (stops > 0 ? () => void reload() : undefined), [stops, reload])

  /** Runs an action of any card; what it changed is loaded again before it counts as done. */
  async function act<T>(
    key: string,
    operation: () => Promise<ServiceResult<T>>,
    done?: (data: T) => unknown,
  ): Promise<boolean> {
    const isDone = await run(key, operation, {
      failed: t('saveError'),
      done: async (data) => {
        await done?.(data)
        await reload()
      },
    })
    if (isDone) setChanges((before) => before + 1)
    // Mostly it was refused because somebody else has moved the permit: the card then says how it stands.
    else void reload()
    return isDone
  }

  /** Runs what changes nothing, such as printing. */
  const show = <T>(key: string, operation: () => Promise<ServiceResult<T>>) =>
    run(key, operation, { failed: t('loadError') })

  const when = (at: string | null | undefined) => formatMoment(at, i18n.language, 'short')

  return {
    /** Those that are not archived, with the one that is open. */
    permits: current,
    all,
    hasAnswered: permits.hasAnswered,
    isMissing: permits.failure !== '' && permits.value === null,
    failure,
    plans: plans.value ?? [],
    arePlansRead: plans.value !== null,
    plansFailure: plans.failure,
    /** The zones and chemicals that permits name. */
    site: site.value ?? { zones: [], chemicals: [] },
    openId,
    setOpenId: (permitId: string | null) => {
      // What was read last must not go from the list with its card.
      if (listed && open && standingOf(open) !== standingOf(listed)) void reloadPermits()
      setOpenId(permitId)
    },
    focusedId,
    leftId,
    /** A notice may lead to a permit that is not its reader's any more. */
    isGone: openId !== null && openId === focusedId && opened.hasAnswered && !open && !opened.failure,
    act,
    /** How often the reader has changed something here. */
    changes,
    show,
    busy,
    error: describeRefusal(error),
    setError,
    reload,
    me: profile,
    canWrite: canWritePermits(profile?.roleKey),
    canManage: isOwnerOrAdmin(profile),
    nameOf: (id: string | null) => (id && names.value?.[id]) || '—',
    when,
    /** From when to when a permit is valid. The day is said once. */
    period: ({ validFrom, validTo }: Pick<PermitLine, 'validFrom' | 'validTo'>) => ({
      from: when(validFrom),
      to:
        new Date(validFrom).toDateString() === new Date(validTo).toDateString()
          ? new Date(validTo).toLocaleTimeString(dateLocaleFor(i18n.language), { timeStyle: 'short' })
          : when(validTo),
    }),
  }
}

export type PermitPage = ReturnType<typeof usePermitPage>
