/** Stands in for the device where the browser refuses to store anything, until the page is left. */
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
    // Nothing is stored there either.
  }
}
