import type { ReactNode } from 'react'
import type { LucideIcon } from 'lucide-react'
import styles from './Banner.module.css'

interface BannerProps {
  tone: 'neutral' | 'info' | 'warning' | 'danger'
  icon: LucideIcon
  children: ReactNode
  /** The buttons that answer it. */
  actions?: ReactNode
}

/** A strip above the page, for what concerns the whole application. */
export function Banner({ tone, icon: Icon, children, actions }: BannerProps) {
  return (
    <div className={`${styles.banner} ${styles[tone]}`}>
      <Icon size={20} aria-hidden className={styles.icon} />
      <div role="status" className={styles.text}>
        {children}
      </div>
      {actions}
    </div>
  )
}
