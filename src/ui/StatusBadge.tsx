import type { ReactNode } from 'react'
import styles from './StatusBadge.module.css'
import { toneOf } from './statusTones'

/** A status at a glance: the colour follows `status`, the words are the caller's. */
export function StatusBadge({ status, children }: { status?: string | null; children?: ReactNode }) {
  return <span className={`${styles.badge} ${styles[toneOf(status)]}`}>{children}</span>
}
