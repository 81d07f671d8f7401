import { focusOn, isTyping } from './moveFocusTo'

/** Goes to an entry's head, which says how it stands, and the keyboard with it: unless something is open over the page. */
export function showEntry(entry: HTMLElement | null) {
  entry?.scrollIntoView({ block: 'start' })
  const head = entry?.querySelector('button')
  if (head && !isTyping() && !document.activeElement?.closest('[aria-modal]')) focusOn(head)
}
