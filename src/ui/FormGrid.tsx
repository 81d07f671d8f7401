import type { CSSProperties, ReactNode } from 'react'
import styles from './FormGrid.module.css'

const GAPS = { sm: '12px', md: '20px', lg: '32px' }

export interface FormGridProps {
  /** Sets how narrow a column may become; a wide page shows more of them. */
  columns?: 1 | 2 | 3 | 4
  gap?: keyof typeof GAPS
  alignItems?: CSSProperties['alignItems']
  /** Which of several alike it is, for whoever only hears them. */
  name?: string
  children: ReactNode
}

export function FormGrid({ columns = 2, gap = 'md', alignItems, name, children }: FormGridProps) {
  const isBottomAligned = alignItems === 'end' || alignItems === 'flex-end'
  return (
    <div
      role={name && 'group'}
      aria-label={name}
      className={styles.grid}
      data-columns={columns}
      data-align={isBottomAligned ? 'end' : undefined}
      style={{ gap: GAPS[gap] ?? GAPS.md, alignItems }}
    >
      {children}
    </div>
  )
}
