import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import styles from './FromTo.module.css'

interface FromToProps {
  from: ReactNode
  to?: ReactNode
}

/** What goes over to what, in the direction of reading. */
export function FromTo({ from, to }: FromToProps) {
  const { i18n } = useTranslation()
  return (
    <span dir={i18n.dir()}>
      <bdi className={styles.side}>{from}</bdi>
      {to && (
        <>
          {i18n.dir() === 'rtl' ? ' ← ' : ' → '}
          <bdi className={styles.side}>{to}</bdi>
        </>
      )}
    </span>
  )
}
