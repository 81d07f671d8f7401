import { useEffect, useState, type RefObject } from 'react'
import { flushSync } from 'react-dom'

interface Place {
  /** Roughly, until it has been seen. */
  height: number
  startsShown: boolean
  /** For what somebody fills in: it must not vanish when they scroll away. */
  staysShown?: boolean
}

/** Of a long list, only the parts near the window are shown. Answers how high the blank of one part is; 0 shows it. */
export function useBlankHeight(
  element: RefObject<HTMLElement | null>,
  { height, startsShown, staysShown = false }: Place,
): number {
  const [blankHeight, setBlankHeight] = useState(
    startsShown || !('IntersectionObserver' in window) ? 0 : height,
  )
  const isSettled = staysShown && blankHeight === 0

  useEffect(() => {
    if (isSettled || !('IntersectionObserver' in window)) return
    const observer = new IntersectionObserver(
      ([entry]) => setBlankHeight(entry!.isIntersecting ? 0 : entry!.boundingClientRect.height),
      // Browsers that do not know the margin show the rows a moment later.
      { scrollMargin: '1000px' } as IntersectionObserverInit,
    )
    observer.observe(element.current!)
    // Paper shows every row.
    const handlePrint = () => flushSync(() => setBlankHeight(0))
    window.addEventListener('beforeprint', handlePrint)
    return () => {
      observer.disconnect()
      window.removeEventListener('beforeprint', handlePrint)
    }
  }, [element, isSettled])

  return blankHeight
}
