import type { ReactNode } from 'react'
import styles from './document.module.css'

export function DocumentSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className={styles.section}>
      <h2>{title}</h2>
      {children}
    </section>
  )
}
