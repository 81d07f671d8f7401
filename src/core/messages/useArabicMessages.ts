import { useEffect, useState } from 'react'

type ArabicMessages = typeof import('./arabicMessageFor')

let loaded: ArabicMessages | undefined

/** A failed load leaves the messages in English; the next screen tries again. */
async function loadArabicMessages() {
  loaded ??= await import('./arabicMessageFor').catch(() => undefined)
}

/**
 * The Arabic of the backend's sentences, fetched once the first screen stands and only where Arabic is read.
 * `isPending` until it is there or could not be had.
 */
export function useArabicMessages(isNeeded: boolean) {
  const [isSettled, setSettled] = useState(loaded !== undefined)
  useEffect(() => {
    if (isNeeded && !isSettled) void loadArabicMessages().then(() => setSettled(true))
  }, [isNeeded, isSettled])
  return { arabicMessageFor: loaded?.arabicMessageFor, isPending: isNeeded && !isSettled }
}
