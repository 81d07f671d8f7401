/*
 * The head of an account screen; React hands its h1 element to `nameWindow` through the ref.
 */
import { AppLogo } from '@/ui/AppLogo'
import { nameWindow } from '@/ui/nameWindow'
import styles from './ScreenTitle.module.css'

export function ScreenTitle({ title, subtitle }: { title: string; subtitle: string }) {
  return (
    <div className={styles.heading}>
      <AppLogo size={48} />
      <h1 ref={nameWindow} className={styles.title}>
        {title}
      </h1>
      <p className={styles.subtitle}>{subtitle}</p>
    </div>
  )
}
