import type { ReactNode } from 'react'
import styles from './HiddenText.module.css'

/** Read aloud, but not shown: for what the eye takes from the layout. */
export function HiddenText({ children }: { children: ReactNode }) {
  return <span className={styles.hidden}>{children}</span>
}
