import type { ReactNode } from 'react'
import { stopWhileWide } from '../stopWhileWide'
import styles from './charts.module.css'

const TOP = 12
const RIGHT = 12
const BOTTOM = 28
const LEFT = 48

/** Where a chart puts its shapes, in the drawing's own units. */
export interface ChartPlaces {
  centerOf: (category: number) => number
  heightOf: (value: number) => number
  slotWidth: number
}

interface ChartFrameProps {
  categories: readonly string[]
  max: number
  height: number
  format: (value: number) => string
  /** What the drawing tells whoever does not see it. */
  label: string
  children: (places: ChartPlaces) => ReactNode
}

/** The grid with its values at the side and the categories below it, from left to right in every language. */
export function ChartFrame({ categories, max, height, format, label, children }: ChartFrameProps) {
  const width = Math.max(320, 56 * categories.length)
  const plotHeight = height - TOP - BOTTOM
  const slotWidth = (width - LEFT - RIGHT) / Math.max(1, categories.length)
  const centerOf = (category: number) => LEFT + slotWidth * (category + 0.5)
  const heightOf = (value: number) => TOP + plotHeight - (value / max) * plotHeight
  return (
    <div ref={stopWhileWide} className={styles.scroller}>
      <svg
        role="img"
        aria-label={label}
        viewBox={`0 0 ${width} ${height}`}
        className={styles.drawing}
        style={{ maxWidth: width }}
      >
        {[0, 0.25, 0.5, 0.75, 1].map((share) => (
          <g key={share}>
            <line
              x1={LEFT}
              x2={width - RIGHT}
              y1={heightOf(share * max)}
              y2={heightOf(share * max)}
              className={styles.gridLine}
              strokeDasharray={share ? '3 3' : undefined}
            />
            <text x={LEFT - 6} y={heightOf(share * max)} className={styles.axisValue}>
              {format(share * max)}
            </text>
          </g>
        ))}
        {categories.map((category, index) => (
          <text key={category} x={centerOf(index)} y={height - 8} className={styles.category}>
            {category}
          </text>
        ))}
        {children({ centerOf, heightOf, slotWidth })}
      </svg>
    </div>
  )
}
