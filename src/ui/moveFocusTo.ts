/** What had the focus last, and all that it stands in, from the inside out. */
let places: HTMLElement[] = []

/** The same of what had it before. */
let earlier = places

/** Where the focus was before a dialog took it: that counts as what the dialog stands in. */
const openers = new WeakMap<Element, HTMLElement[]>()

function placesOf(element: HTMLElement | null): HTMLElement[] {
  // The application as a whole is no place.
  if (!element?.parentElement || element.parentElement === document.body) return []
  return [element, ...(openers.get(element) ?? placesOf(element.parentElement))]
}

/** What has the focus in place of something that cannot have it now. */
let standIn: HTMLElement | undefined

/** What can have the focus only while it has it: a press on its text would take the keyboard back to its beginning. */
let lent: HTMLElement | undefined

function takeBack() {
  lent?.removeAttribute('tabindex')
  lent = undefined
}

/** Gives the focus also to what is no control. */
export function focusOn(place: HTMLElement) {
  if (place.tabIndex < 0 && !place.hasAttribute('tabindex')) {
    takeBack()
    lent = place
    // From -1 at the end of a fold, the next Tab would go to the fold's beginning.
    place.tabIndex = 0
  }
  place.focus({ preventScroll: true })
}

const isNowhere = () => !document.activeElement || document.activeElement.matches('body, :disabled')

/** A button that made way for its form is another one when it returns, perhaps with the row that it stood in. */
function returned(before: HTMLElement[]) {
  const connected = before.findIndex(({ isConnected }) => isConnected)
  const [button, gone] = [before[0]!, before[connected - 1]!]
  const same = connected > 0 && [...before[connected]!.children].find((one) => one.isEqualNode(gone))
  return same && [same, ...same.querySelectorAll(button.localName)].find((one) => one.isEqualNode(button))
}

/** What had the focus last, also if it stood in for something else. */
let held: Node | null = null

/** What stands where that was removed: what took its place, or the line after or before it. */
let beside: Element | null = null

function findBeside(changes: MutationRecord[]) {
  // What was only moved is still there.
  const removal =
    !held?.isConnected &&
    changes.find(({ removedNodes }) => [...removedNodes].some((node) => node.contains(held)))
  if (!removal) return beside
  const around = removal.target as Element
  const before = removal.previousSibling as Element | null
  const next = before ? before.nextElementSibling : around.firstElementChild
  // Nothing is heard of what is empty now, such as a cell.
  const heard = places.find(({ isConnected, textContent }) => isConnected && textContent)
  const neighbour = next ?? around.lastElementChild ?? heard
  // A row has no name to be heard, its first cell does.
  const found = neighbour?.matches('tr') ? neighbour.firstElementChild : neighbour
  // The key that removed one thing would press the next.
  return !found || found.matches('button, a') ? null : found
}

/** The nearest place that is still there gets the focus, or the new page. A button that waits gets it when it is done. */
function giveBack(before: HTMLElement[]) {
  if (before.length === 0) return
  const same = returned(before)
  if (same) return (same as HTMLElement).focus({ preventScroll: true })
  for (const place of [beside, ...before, document.querySelector('main')] as (HTMLElement | null)[]) {
    if (!place?.isConnected) continue
    if (place.ariaBusy) return
    if (place.matches(':disabled')) continue
    focusOn(place)
    if (document.activeElement !== place) continue
    places = before
    standIn = place
    return
  }
}

document.addEventListener('focusin', ({ target }) => {
  if (target !== lent) takeBack()
  if (target !== beside) beside = null
  held = target as Node
  earlier = places
  places = placesOf(target as HTMLElement)
})

// Whoever presses beside it has left it.
document.addEventListener(
  'pointerdown',
  ({ target }) => {
    if (lent || !places[0]?.contains(target as Node)) places = []
    takeBack()
  },
  true,
)

// A browser drops the focus of what is removed or disabled, and the keyboard would begin at the top of the page again.
new MutationObserver((changes) => {
  // Whoever is in the address bar stays there.
  if (!document.hasFocus() || !(isNowhere() || document.activeElement === standIn)) return
  beside = findBeside(changes)
  giveBack(places)
}).observe(document, { childList: true, subtree: true, attributeFilter: ['disabled', 'aria-busy'] })

/**
 * Answers how to give the focus back to where it was. A field inside that already has it keeps it. As a `ref`, it does both
 * by itself, when the element comes and when it goes.
 */
export function moveFocusTo(element: HTMLElement | null): () => void {
  const isInside = element!.contains(document.activeElement)
  const before = isInside ? earlier : places
  openers.set(element!, before)
  if (!isInside) element!.focus()
  return () => {
    if (isNowhere() || element!.contains(document.activeElement)) giveBack(before)
  }
}

export const isTyping = () => document.activeElement?.matches('input, textarea') ?? false
