import { useEffect, useRef, useState, type ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { whenIdle } from './whenIdle'

const GROUP = 50
/** Roughly, until the group has been shown. */
const ROW_HEIGHT = 46
/** More rows would be too much for a phone. Whoever has so many finds one by the page's own search. */
const MOST_ROWS = 2000

export const inGroups = <Row,>(rows: readonly Row[]): Row[][] =>
  Array.from({ length: Math.ceil(rows.length / GROUP) }, (_, index) =>
    rows.slice(index * GROUP, (index + 1) * GROUP),
  )

interface RowGroupProps {
  rowCount: number
  /** Its place among the groups of the table. */
  place: number
  children: () => ReactNode
}

/**
 * Rows of a long table. The first are there at once, others when they come near the window or the device has time: from
 * then on the browser's own search finds them.
 */
export function RowGroup({ rowCount, place, children }: RowGroupProps) {
  const element = useRef<HTMLTableSectionElement>(null)
  const [isShown, setShown] = useState(place === 0 || !('IntersectionObserver' in window))

  useEffect(() => {
    if (isShown) return undefined
    const show = () => setShown(true)
    const observer = new IntersectionObserver(
      ([entry]) => entry!.isIntersecting && show(),
      // Browsers that do not know the margin show the rows a moment later.
      { scrollMargin: '1000px' } as IntersectionObserverInit,
    )
    observer.observe(element.current!)
    const forget = place * GROUP < MOST_ROWS ? whenIdle(show) : undefined
    // Paper shows every row.
    const handlePrint = () => flushSync(show)
    window.addEventListener('beforeprint', handlePrint)
    return () => {
      forget?.()
      observer.disconnect()
      window.removeEventListener('beforeprint', handlePrint)
    }
  }, [isShown, place])

  return (
    <tbody ref={element}>
      {isShown ? children() : <tr aria-hidden style={{ height: rowCount * ROW_HEIGHT }} />}
    </tbody>
  )
}
