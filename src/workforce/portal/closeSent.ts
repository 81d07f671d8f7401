import { flushSync } from 'react-dom'

/**
 * Closes a form that was sent, and shows the button for the next one, which takes its place: on a phone the form was longer
 * than the screen. `sending` is the form's last row.
 */
export function closeSent(sending: Element, close: () => void) {
  const around = sending.parentElement!
  flushSync(close)
  around.lastElementChild!.scrollIntoView({ block: 'nearest' })
}
