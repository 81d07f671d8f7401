import { useCallback, useRef, useState } from 'react'
import { useAuth } from './auth'

function kept<T>(key: string): T | null {
  try {
    return JSON.parse(sessionStorage.getItem(key) ?? 'null') as T | null
  } catch {
    return null
  }
}

function keep(key: string, value: unknown) {
  try {
    if (value === null) sessionStorage.removeItem(key)
    else sessionStorage.setItem(key, JSON.stringify(value))
  } catch {
    // Where the browser stores nothing, it lasts until the page is left.
  }
}

/**
 * What somebody has typed and not stored yet, or null. It outlives a reload and a page that was left, until it is changed to
 * null or the tab is closed. Nobody else who signs in there sees it.
 */
export function useTyped<T>(name: string) {
  const key = `typed ${useAuth().profile?.id} ${name}`
  const [value, setValue] = useState(() => kept<T>(key))
  const latest = useRef(value)
  const change = useCallback(
    (next: (before: T | null) => T | null) => {
      latest.current = next(latest.current)
      keep(key, latest.current)
      setValue(latest.current)
    },
    [key],
  )
  return [value, change] as const
}
