import { useCallback, useRef, useState } from 'react'
import { keepInTab, readFromTab } from './tabStorage'

/** A value that outlives a reload and a page that was left, until it is changed to null or the tab is closed. */
export function useInTab<T>(key: string) {
  const [value, setValue] = useState(() => readFromTab<T>(key))
  const latest = useRef(value)
  const change = useCallback(
    (next: (before: T | null) => T | null) => {
      latest.current = next(latest.current)
      keepInTab(key, latest.current)
      setValue(latest.current)
    },
    [key],
  )
  return [value, change] as const
}
