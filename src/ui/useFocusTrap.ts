import { useEffect, useEffectEvent, type RefObject } from 'react'
import { moveFocusTo } from './moveFocusTo'

const FOCUSABLE =
  ':is(a[href], button, input, select, textarea, [tabindex]):not(:disabled, [hidden], [tabindex="-1"])'

/** What is open, oldest first: keys belong to the one on top. */
const openTraps: Element[] = []

export const holdsKeys = (container: Element | null) => openTraps.at(-1) === container

/** Tab and Shift+Tab go round within the container. */
function keepFocusIn(container: Element, event: KeyboardEvent) {
  const focusable = [...container.querySelectorAll<HTMLElement>(FOCUSABLE)]
  const [first, last] = [focusable[0], focusable.at(-1)]
  const atStart = document.activeElement === first || document.activeElement === container
  if (event.shiftKey ? !atStart : document.activeElement !== last) return
  event.preventDefault()
  const next = event.shiftKey ? last : first
  next?.focus()
}

/**
 * While `active`, the container holds the focus and Escape leaves it; afterwards the focus returns to where it was.
 * The container needs `tabIndex={-1}`.
 */
export function useFocusTrap(
  container: RefObject<HTMLElement | null>,
  active: boolean,
  onEscape: () => void,
) {
  const leave = useEffectEvent(onEscape)
  useEffect(() => {
    const element = container.current
    if (!active || !element) return undefined
    const handleKey = (event: KeyboardEvent) => {
      if (event.defaultPrevented || !holdsKeys(element)) return
      if (event.key === 'Escape') leave()
      if (event.key === 'Tab') keepFocusIn(element, event)
    }
    openTraps.push(element)
    const returnFocus = moveFocusTo(element)
    // An alert above listens on the document and keeps its keys to itself.
    window.addEventListener('keydown', handleKey)
    return () => {
      window.removeEventListener('keydown', handleKey)
      openTraps.splice(openTraps.indexOf(element), 1)
      returnFocus()
    }
  }, [active, container])
}
