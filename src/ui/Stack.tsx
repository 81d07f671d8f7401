import type { ReactNode } from 'react'
import styles from './Stack.module.css'

/** Parts of a card or a line below each other, with room between them. */
export const Stack = ({ children }: { children: ReactNode }) => <div className={styles.stack}>{children}</div>
