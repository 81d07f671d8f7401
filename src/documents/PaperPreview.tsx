import type { ReactNode } from 'react'
import styles from './paper.module.css'

/** A document on the screen, as it will be printed. */
export const PaperPreview = ({ children }: { children: ReactNode }) => (
  <div className={styles.preview}>{children}</div>
)
