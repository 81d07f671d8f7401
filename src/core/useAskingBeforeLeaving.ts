import { useEffect, useRef } from 'react'

/**
 * While `isBusy`, the browser asks before it closes or reloads the page, which would lose the rest of the work. Answers
 * whether the page is still shown: whoever has gone elsewhere meanwhile is not called back.
 */
export function useAskingBeforeLeaving(isBusy: boolean) {
  useEffect(() => {
    if (!isBusy) return undefined
    const ask = (event: BeforeUnloadEvent) => event.preventDefault()
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [isBusy])

  const isHere = useRef(true)
  useEffect(() => {
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])
  return isHere
}
