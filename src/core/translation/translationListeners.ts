const listeners = new Set<() => void>()

/** Calls back after new translations arrived and after the switch changed; answers how to stop that. */
export function subscribeTranslations(listener: () => void) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

export function notifyTranslationListeners() {
  for (const listener of listeners) listener()
}
