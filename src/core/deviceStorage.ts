/** Keeps the values until the page is closed, where the browser refuses to store any. */
const untilPageIsLeft = new Map<string, string>()

/** What this device remembers for its user. */
export function readFromDevice(key: string) {
  try {
    return untilPageIsLeft.get(key) ?? localStorage.getItem(key)
  } catch {
    return null
  }
}

export function keepOnDevice(key: string, value: string) {
  untilPageIsLeft.delete(key)
  try {
    localStorage.setItem(key, value)
  } catch {
    untilPageIsLeft.set(key, value)
  }
}

export function forgetOnDevice(key: string) {
  untilPageIsLeft.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // A browser that stores nothing has nothing to remove.
  }
}
