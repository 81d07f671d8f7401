import { type MouseEvent, useState } from 'react'

/** A double tap is over by then, also with gloves on. */
const DOUBLE_TAP_MS = 700

/**
 * Calls back on a press beside what has opened over the page. The second tap of a double tap, whose first has opened it, does
 * not count: a slow phone may handle it late, but the event knows when it was.
 */
export function usePressBeside(onPress: () => void) {
  const [openedAt] = useState(() => performance.now())
  return (event: MouseEvent) => {
    if (event.target !== event.currentTarget) return
    if (event.timeStamp - openedAt > DOUBLE_TAP_MS) onPress()
    // The focus stays in what has opened.
    else event.preventDefault()
  }
}
