import type { ReactNode } from 'react'
import styles from './Divider.module.css'

export interface DividerProps {
  orientation?: 'horizontal' | 'vertical'
  label?: ReactNode
  className?: string
}

export function Divider({ orientation = 'horizontal', label, className = '' }: DividerProps) {
  if (orientation === 'vertical') {
    return <span role="separator" aria-orientation="vertical" className={`${styles.vertical} ${className}`} />
  }
  if (!label) return <hr className={`${styles.rule} ${className}`} />
  return (
    <div role="separator" aria-orientation="horizontal" className={`${styles.labelled} ${className}`}>
      <span className={styles.label}>{label}</span>
    </div>
  )
}
