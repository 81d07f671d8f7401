/** Keeps the values until the page is left, where the browser refuses to store any. */
const untilPageIsLeft = new Map<string, string>()

/** What this tab remembers until it is closed, also over a reload; or null. */
export function readFromTab<T>(key: string): T | null {
  try {
    return JSON.parse(untilPageIsLeft.get(key) ?? sessionStorage.getItem(key) ?? 'null') as T | null
  } catch {
    return null
  }
}

/** Null is forgotten. */
export function keepInTab(key: string, value: unknown) {
  untilPageIsLeft.delete(key)
  try {
    if (value === null) sessionStorage.removeItem(key)
    else sessionStorage.setItem(key, JSON.stringify(value))
  } catch {
    untilPageIsLeft.set(key, JSON.stringify(value))
  }
}
