import { useRef, type ReactNode } from 'react'
import { useBlankHeight } from './useBlankHeight'

const GROUP = 50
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
  const blankHeight = useBlankHeight(element, { height: rowCount * ROW_HEIGHT, startsShown: isFirst })
  return (
    <tbody ref={element}>
      {blankHeight ? <tr aria-hidden style={{ height: blankHeight }} /> : children()}
    </tbody>
  )
}
