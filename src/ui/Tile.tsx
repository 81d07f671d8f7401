import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import styles from './Tile.module.css'

interface TileProps {
  icon: LucideIcon
  value: ReactNode
  label?: ReactNode
  /** How a figure looks that should be none, or `none` for one that is. */
  tone?: 'warn' | 'danger' | 'none'
  /** Opens what was counted. */
  onClick?: () => void
  /** What was counted is what is shown below. */
  isChosen?: boolean
}

/** A figure that says where to look. */
export function Tile({ icon: Icon, value, label, tone, onClick, isChosen }: TileProps) {
  const content = (
    <>
      <span className={styles.badge} data-tone={tone}>
        <Icon size={18} aria-hidden />
      </span>
      <strong className={styles.value} data-tone={tone}>
        {value}
      </strong>
      <span className={styles.label}>{label}</span>
    </>
  )
  if (!onClick) return <div className={styles.tile}>{content}</div>
  return (
    <button type="button" className={styles.tile} aria-pressed={isChosen} onClick={onClick}>
      {content}
    </button>
  )
}
