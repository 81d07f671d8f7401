/**
 * Shows a page as far down as it was `left`, as soon as it reaches so far, and until somebody scrolls or presses: its records
 * come one after the other. Tells at each press how far down it is. Answers how to end this.
 */
export function standAgain(page: HTMLElement, left: number, keep: (top: number) => void) {
  let reachesSoFar = left === 0
  let isFree = reachesSoFar
  let stood = page.scrollTop
  const handleArrival = () => {
    if (page.scrollHeight <= left) return
    reachesSoFar = true
    if (isFree) return
    page.scrollTop = left
    stood = page.scrollTop
  }
  handleArrival()
  const arrivals = new MutationObserver(handleArrival)
  arrivals.observe(page, { childList: true, subtree: true })

  const listeners = new AbortController()
  const { signal } = listeners
  // A screen reader scrolls without any press.
  const handleScroll = () => {
    if (page.scrollTop !== stood) isFree = reachesSoFar = true
  }
  const handlePress = (press: Event) => {
    // Whoever leaves before the records have come has not seen the place. A key that is held down tells it once.
    if (reachesSoFar && !(press as KeyboardEvent).repeat) keep(page.scrollTop)
    isFree = true
  }
  page.addEventListener('scroll', handleScroll, { signal })
  for (const press of ['click', 'keydown'])
    window.addEventListener(press, handlePress, { signal, capture: true })

  return () => {
    arrivals.disconnect()
    listeners.abort()
  }
}
