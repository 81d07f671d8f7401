import { Suspense, type ReactNode } from 'react'
import styles from './dashboard.module.css'

interface DashboardCardProps {
  title: string
  loading?: boolean
  children: ReactNode
}

const waiting = <span className={styles.waiting}>…</span>

/** A quiet title over one figure or list. It waits by itself for texts of the area that its content speaks of. */
export function DashboardCard({ title, loading = false, children }: DashboardCardProps) {
  return (
    <section className={styles.card}>
      <h3>{title}</h3>
      <div className={styles.cardBody}>
        {loading ? waiting : <Suspense fallback={waiting}>{children}</Suspense>}
      </div>
    </section>
  )
}
