import type { ReactNode } from 'react'
import styles from './RingBand.module.css'

/** `RingGauge`s beside each other, which are compared at a glance. */
export const RingBand = ({ children }: { children: ReactNode }) => (
  <div className={styles.rings}>{children}</div>
)
