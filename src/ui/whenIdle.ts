/** Work that can wait, a piece at a time, so that a press in between is answered at once. */
const waiting = new Set<() => void>()
let isAsked = false

function ask() {
  if (isAsked || waiting.size === 0) return
  isAsked = true
  // Not every browser tells when it has time.
  if ('requestIdleCallback' in globalThis) requestIdleCallback(doNext)
  else setTimeout(doNext, 50)
}

function doNext() {
  isAsked = false
  const [next] = waiting
  if (!next) return
  waiting.delete(next)
  next()
  ask()
}

/** Does this once the device has nothing better to do. Answers how to call it off. */
export function whenIdle(work: () => void): () => void {
  waiting.add(work)
  ask()
  return () => void waiting.delete(work)
}
