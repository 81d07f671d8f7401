import styles from './charts/charts.module.css'
import { Note } from './Note'

export interface DonutSlice {
  label: string
  value: number
  color: string
}

interface DonutChartProps {
  data: readonly DonutSlice[]
  /** Stands in the centre. */
  total: string
  emptyMessage: string
  size?: number
}

const THICKNESS = 26

/** The shares of a whole. The list beside the ring says them all, so the ring itself stays silent. */
export function DonutChart({ data, total, emptyMessage, size = 170 }: DonutChartProps) {
  const sum = data.reduce((before, { value }) => before + value, 0)
  if (sum === 0) return <Note>{emptyMessage}</Note>
  const radius = (size - THICKNESS) / 2
  const length = 2 * Math.PI * radius
  const slices = data.filter(({ value }) => value > 0)
  const startOf = (place: number) => slices.slice(0, place).reduce((before, { value }) => before + value, 0)
  return (
    <div className={styles.donut}>
      <svg width={size} height={size} viewBox={`0 0 ${size} ${size}`} aria-hidden>
        {slices.map(({ label, value, color }, place) => (
          <circle
            key={label}
            cx={size / 2}
            cy={size / 2}
            r={radius}
            fill="none"
            stroke={color}
            strokeWidth={THICKNESS}
            strokeDasharray={`${(value / sum) * length} ${length}`}
            transform={`rotate(${(startOf(place) / sum) * 360 - 90} ${size / 2} ${size / 2})`}
          >
            <title>{`${label}: ${value}`}</title>
          </circle>
        ))}
        <text x={size / 2} y={size / 2} className={styles.centre} fontSize={26}>
          {total}
        </text>
      </svg>
      <ul className={styles.shares}>
        {slices.map(({ label, value, color }) => (
          <li key={label}>
            <span className={styles.swatch} style={{ background: color }} />
            {label} <b>{value}</b> <span className={styles.share}>({Math.round((value / sum) * 100)}%)</span>
          </li>
        ))}
      </ul>
    </div>
  )
}
