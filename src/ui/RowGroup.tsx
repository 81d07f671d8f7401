import { useEffect, useRef, useState, type ReactNode } from 'react'
import { flushSync } from 'react-dom'

const GROUP = 50
/** Roughly, until the group has been seen. */
const ROW_HEIGHT = 46

export const inGroups = <Row,>(rows: readonly Row[]): Row[][] =>
  Array.from({ length: Math.ceil(rows.length / GROUP) }, (_, index) =>
    rows.slice(index * GROUP, (index + 1) * GROUP),
  )

interface RowGroupProps {
  rowCount: number
  isFirst: boolean
  children: () => ReactNode
}

/** Rows of a long table. Far from the window, one blank row is as high as all of them. */
export function RowGroup({ rowCount, isFirst, children }: RowGroupProps) {
  const element = useRef<HTMLTableSectionElement>(null)
  const [blankHeight, setBlankHeight] = useState(
    isFirst || !('IntersectionObserver' in window) ? 0 : rowCount * ROW_HEIGHT,
  )

  useEffect(() => {
    if (!('IntersectionObserver' in window)) return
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
  }, [])

  return (
    <tbody ref={element}>
      {blankHeight ? <tr aria-hidden style={{ height: blankHeight }} /> : children()}
    </tbody>
  )
}
