import { focusOn, isTyping } from './moveFocusTo'

/**
 * Goes to an entry's head, which says how it stands, or to the first cell of a row, and the keyboard with it: unless
 * something is open over the page. What is not unfolded moves the page only when it lies outside the window.
 */
export function showEntry(entry: HTMLElement | null) {
  const head = entry?.querySelector<HTMLElement>(':scope > button, :scope > td')
  entry?.scrollIntoView({ block: head?.ariaExpanded === 'true' ? 'start' : 'nearest' })
  if (head && !isTyping() && !document.activeElement?.closest('[aria-modal]')) focusOn(head)
}
