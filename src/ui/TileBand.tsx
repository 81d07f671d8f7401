import type { ReactNode } from 'react'
import styles from './TileBand.module.css'

/** The figures above a register: all in sight at a desk, in one line on a phone. */
export const TileBand = ({ children }: { children: ReactNode }) => (
  <div className={styles.band}>{children}</div>
)
