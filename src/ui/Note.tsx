import type { ReactNode } from 'react'
import styles from './Note.module.css'

/** A paragraph that explains what it stands beside, or says that there is nothing yet. */
export const Note = ({ children }: { children: ReactNode }) => <p className={styles.note}>{children}</p>
