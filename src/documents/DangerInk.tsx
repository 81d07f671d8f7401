import type { ReactNode } from 'react'
import styles from './DangerInk.module.css'

/** White on dark, so that nobody reads over it, also in black and white. */
export const DangerInk = ({ children }: { children: ReactNode }) => (
  <b className={styles.danger}>{children}</b>
)
