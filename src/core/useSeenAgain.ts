import { useEffect, useEffectEvent } from 'react'
import { isOffline } from './isOfflineError'
import type { Loaded } from './useLoaded'

const AGAIN_MS = 10_000

/**
 * Reads what a page shows again whenever it is seen again: a phone out of a pocket must not show as available what was blocked
 * meanwhile. It wakes before its network, so this goes on until `refresh` has something to show.
 */
export function useSeenAgain<T>(
  refresh: Loaded<T>['refresh'],
  take: (answer: T) => T | null = (answer) => answer,
) {
  const takeNow = useEffectEvent(take)
  const readAgain = useEffectEvent(() => refresh(takeNow))
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const listeners = new AbortController()
    const { signal } = listeners
    const handleSight = async () => {
      clearTimeout(timer)
      if (document.hidden || isOffline()) return
      if ((await readAgain()) || signal.aborted) return
      clearTimeout(timer)
      timer = setTimeout(handleSight, AGAIN_MS)
    }
    document.addEventListener('visibilitychange', handleSight, { signal })
    window.addEventListener('online', handleSight, { signal })
    return () => {
      clearTimeout(timer)
      listeners.abort()
    }
  }, [])
}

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
