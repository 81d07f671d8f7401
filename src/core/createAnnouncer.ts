type Listener = () => void

/**
 * For what several screens show: `subscribe` is made for `useSyncExternalStore`, and `announce` tells them of a change.
 * `onLastGone` is called when nobody shows it any more.
 */
export function createAnnouncer(onLastGone?: () => void) {
  const listeners = new Set<Listener>()
  return {
    announce: () => {
      for (const listener of listeners) listener()
    },
    subscribe: (listener: Listener) => {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
        if (listeners.size === 0) onLastGone?.()
      }
    },
  }
}
