/** A `ref` for what opens below the button that was pressed, and on a phone below its screen. */
export const showWhole = (opened: HTMLElement | null) => {
  opened?.scrollIntoView({ block: 'nearest' })
}
