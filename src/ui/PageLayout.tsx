import type { ReactNode } from 'react'
import { ButtonRow } from './ButtonRow'
import styles from './PageLayout.module.css'
import { nameWindow } from './nameWindow'

export interface PageLayoutProps {
  title?: ReactNode
  subtitle?: ReactNode
  actions?: ReactNode
  wide?: boolean
  /** A quiet header, for pages whose content speaks for itself. */
  compact?: boolean
  children?: ReactNode
}

export function PageLayout({ title, subtitle, actions, wide, compact, children }: PageLayoutProps) {
  const classes = [styles.page, wide && styles.wide, compact && styles.compact]
  return (
    <div className={classes.filter(Boolean).join(' ')}>
      {(title || actions) && (
        <header className={styles.header}>
          <div className={styles.heading}>
            {title && (
              <h1 ref={nameWindow} className={styles.title}>
                {title}
              </h1>
            )}
            {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
          </div>
          {actions && <ButtonRow>{actions}</ButtonRow>}
        </header>
      )}
      <div className={styles.content}>{children}</div>
    </div>
  )
}
