import { useCallback, useState } from 'react'
import { flushSync } from 'react-dom'

/** What an `ErrorMessage` shows, or ''. The same failure again opens its alert again. */
export function useFailure() {
  const [failure, setFailure] = useState('')
  const fail = useCallback((text: string) => {
    if (text) flushSync(() => setFailure(''))
    setFailure(text)
  }, [])
  return [failure, fail] as const
}
