import type { ReactNode } from 'react'
import styles from './ErrorMessage.module.css'

/** Shows why something failed, in the user's language. Place it always and give it the failure text, or ''. */
export function ErrorMessage({ children }: { children?: ReactNode }) {
  if (!children) return null
  return <output className={styles.line}>{children}</output>
}
