const QUEUED = 'norva:queued'

/** Tells this tab that more or less waits on the device than before. */
export const announceQueued = () => document.dispatchEvent(new Event(QUEUED))

/** Calls back when the number of waiting records may have changed, also when this tab is shown again. */
export function subscribeToQueue(listener: () => void) {
  const occasions = [QUEUED, 'visibilitychange']
  for (const occasion of occasions) document.addEventListener(occasion, listener)
  return () => {
    for (const occasion of occasions) document.removeEventListener(occasion, listener)
  }
}
