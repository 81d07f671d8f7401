import type { ReactNode } from 'react'
import styles from './EmptyState.module.css'
import { Note } from './Note'

export interface EmptyStateProps {
  title?: string
  message?: string
  action?: ReactNode
}

export function EmptyState({ title, message, action }: EmptyStateProps) {
  return (
    <div role="status" aria-live="polite" className={styles.empty}>
      {title && <h3 className={styles.title}>{title}</h3>}
      <Note>{message}</Note>
      {action && <div className={styles.action}>{action}</div>}
    </div>
  )
}
