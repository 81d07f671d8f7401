import styles from './charts/charts.module.css'

interface RingGaugeProps {
  value: number
  max: number
  label: string
  /** What stands in the centre. */
  display: string
  hint?: string
  color?: string
  size?: number
}

const THICKNESS = 12

/** How far one value is on its way to another. */
export function RingGauge({
  value,
  max,
  label,
  display,
  hint,
  color = '#16a34a',
  size = 132,
}: RingGaugeProps) {
  const radius = (size - THICKNESS) / 2
  const length = 2 * Math.PI * radius
  const filled = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0
  const ring = { cx: size / 2, cy: size / 2, r: radius, fill: 'none', strokeWidth: THICKNESS }
  return (
    <figure className={styles.gauge}>
      <svg
        width={size}
        height={size}
        viewBox={`0 0 ${size} ${size}`}
        role="img"
        aria-label={`${label}: ${display}`}
      >
        <circle {...ring} className={styles.track} />
        {filled > 0 && (
          <circle
            {...ring}
            className={styles.arc}
            stroke={color}
            strokeLinecap="round"
            strokeDasharray={`${length * filled} ${length}`}
            transform={`rotate(-90 ${size / 2} ${size / 2})`}
          />
        )}
        <text x={size / 2} y={size / 2} className={styles.centre} fontSize={size / 5.2}>
          {display}
        </text>
      </svg>
      <figcaption>
        <span style={{ maxWidth: size + 40 }}>{label}</span>
        {hint && <small style={{ maxWidth: size + 60 }}>{hint}</small>}
      </figcaption>
    </figure>
  )
}
