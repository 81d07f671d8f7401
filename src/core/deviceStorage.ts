/** What this device remembers for its user. A browser may refuse: then nothing is stored, and nothing breaks. */
export function readFromDevice(key: string) {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

export function keepOnDevice(key: string, value: string) {
  try {
    localStorage.setItem(key, value)
  } catch {
    // The choice then lasts until the page is left.
  }
}
