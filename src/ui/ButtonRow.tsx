import type { ReactNode } from 'react'
import styles from './ButtonRow.module.css'

interface ButtonRowProps {
  /** For buttons that decide or delete: a finger in a glove meets one of them, never its neighbour. */
  areApart?: boolean
  children: ReactNode
}

/** Buttons beside each other, on further lines where the screen is narrow. */
export const ButtonRow = ({ areApart, children }: ButtonRowProps) => (
  <div className={styles.row} data-apart={areApart || undefined}>
    {children}
  </div>
)
