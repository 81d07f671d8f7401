import type { ReactNode } from 'react'
import styles from './StandalonePage.module.css'

/** A page for people who do not get the signed-in frame. */
export function StandalonePage({ children }: { children: ReactNode }) {
  return <main className={styles.page}>{children}</main>
}
