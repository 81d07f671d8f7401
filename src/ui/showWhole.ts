import { focusOn } from './moveFocusTo'

/**
 * A `ref` for what opens below the button that was pressed, and on a phone below its screen. The keyboard goes on there:
 * with what has to be read first (`data-read`), or else with the first field.
 */
export const showWhole = (opened: HTMLElement | null) => {
  opened?.scrollIntoView({ block: 'nearest' })
  const parts =
    opened?.querySelectorAll<HTMLElement>('[data-read], input:not([hidden]), select, textarea') ?? []
  const first = [...parts].find((part) => !part.matches('[data-read]') || part.textContent)
  if (first) focusOn(first)
}
