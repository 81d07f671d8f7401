import { useEffect, useEffectEvent } from 'react'
import { isOffline } from './isOfflineError'
import type { Loaded } from './useLoaded'

const AGAIN_MS = 10_000
const EACH_MS = 60_000

/** Whoever has just done one of these may be about to press what they see. */
const ACTS = ['pointerdown', 'pointermove', 'keydown', 'scroll']
const STILL_AFTER_MS = 5_000

const all = <T>(answer: T): T | null => answer

function useSight<T>(refresh: Loaded<T>['refresh'], take: (answer: T) => T | null, isWatched: boolean) {
  const takeNow = useEffectEvent(take)
  const readAgain = useEffectEvent(refresh)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    let actedAt = -Infinity
    const listeners = new AbortController()
    const { signal } = listeners
    const read = async (wasInSight: boolean) => {
      clearTimeout(timer)
      if (document.hidden || isOffline()) return
      const mustWait = () => wasInSight && performance.now() - actedAt < STILL_AFTER_MS
      const isRead =
        !mustWait() && (await readAgain((answer) => (mustWait() ? null : takeNow(answer)), wasInSight))
      if (signal.aborted) return
      clearTimeout(timer)
      if (!isRead) timer = setTimeout(read, AGAIN_MS, wasInSight)
      else if (isWatched) timer = setTimeout(read, EACH_MS, true)
    }
    const handleSight = () => read(false)
    document.addEventListener('visibilitychange', handleSight, { signal })
    window.addEventListener('online', handleSight, { signal })
    if (isWatched) {
      timer = setTimeout(read, EACH_MS, true)
      for (const act of ACTS)
        window.addEventListener(act, () => (actedAt = performance.now()), { signal, capture: true })
    }
    return () => {
      clearTimeout(timer)
      listeners.abort()
    }
  }, [isWatched])
}

/**
 * Reads what a page shows again whenever it is seen again: a phone out of a pocket must not show as available what was blocked
 * meanwhile. It wakes before its network, so this goes on until `refresh` has something to show.
 */
export const useSeenAgain = <T>(refresh: Loaded<T>['refresh'], take = all<T>) =>
  useSight(refresh, take, false)

/**
 * The same for a list whose records unfold. Whoever decides on the open one tells the backend what they have read of it: where
 * somebody has changed it since, it stays as it was read. What the reader has done to it shows at once.
 */
export function useListSeenAgain<Item extends { id: string; seen?: unknown; version?: unknown }>(
  { value, loading, failure, refresh }: Pick<Loaded<Item[]>, 'value' | 'loading' | 'failure' | 'refresh'>,
  openId: string | null,
) {
  const read = !loading && !failure && value?.find(({ id }) => id === openId)
  const stateOf = ({ seen, version }: Item) => JSON.stringify([seen, version])
  useSeenAgain(refresh, (answer) =>
    answer.map((one) => (read && one.id === openId && stateOf(one) !== stateOf(read) ? read : one)),
  )
}

/**
 * For what tells whether work may go on or a machine may be used: reads it when it is seen again, and each minute while it stays
 * in sight, as on a desk. Nothing moves under a finger: it waits until that rests.
 */
export const useInSight = <T>(refresh: Loaded<T>['refresh'], take = all<T>) => useSight(refresh, take, true)
