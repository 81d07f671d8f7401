import type { MouseEvent } from 'react'
import { flushSync } from 'react-dom'
import { focusOn } from './moveFocusTo'

/** For a button that moves the line it stands in: the keyboard and the window go with it, so that a second press moves it on. */
export function goAlong({ currentTarget: pressed }: MouseEvent<HTMLButtonElement>, move: () => void) {
  flushSync(move)
  // The line may have been drawn anew in its other place.
  const button = pressed.isConnected
    ? pressed
    : document.querySelector<HTMLButtonElement>(`button[aria-label="${pressed.ariaLabel}"]`)
  if (!button) return
  button.scrollIntoView({ block: 'center' })
  // At the end of the list the same key must not move it back.
  focusOn(button.disabled ? button.parentElement! : button)
}
