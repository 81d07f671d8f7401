import type { ReactNode } from 'react'
import styles from './ButtonRow.module.css'

/** Buttons beside each other, on further lines where the screen is narrow. */
export const ButtonRow = ({ children }: { children: ReactNode }) => (
  <div className={styles.row}>{children}</div>
)
