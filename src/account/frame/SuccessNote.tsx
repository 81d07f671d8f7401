/*
 * A message of success; the status role lets screen readers announce it without moving the focus.
 */
import { CircleCheck } from 'lucide-react'
import type { ReactNode } from 'react'
import styles from './SuccessNote.module.css'

export function SuccessNote({ children }: { children: ReactNode }) {
  return (
    <p role="status" className={styles.note}>
      <CircleCheck size={20} aria-hidden />
      {children}
    </p>
  )
}
