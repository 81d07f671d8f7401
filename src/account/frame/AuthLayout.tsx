/*
 * Sets an account screen beside the photo: title first, then the content, then the footer. Without
 * a footer its paragraph is left out, so no empty one remains.
 */
import type { ReactNode } from 'react'
import { PhotoPage } from './PhotoPage'
import { ScreenTitle } from './ScreenTitle'
import styles from './AuthLayout.module.css'

interface AuthLayoutProps {
  title: string
  subtitle: string
  children: ReactNode
  footer?: ReactNode
}

export function AuthLayout({ title, subtitle, children, footer }: AuthLayoutProps) {
  return (
    <PhotoPage photo="beside">
      <ScreenTitle title={title} subtitle={subtitle} />
      {children}
      {footer && <p className={styles.footer}>{footer}</p>}
    </PhotoPage>
  )
}
