import type { ReactNode } from 'react'
import { stopWhileWide } from './stopWhileWide'
import styles from './TileBand.module.css'

interface TileBandProps {
  /** For figures that people come for: a phone shows all of them at once. */
  isPage?: boolean
  children: ReactNode
}

/** The figures above a register: all in sight at a desk, in one line on a phone. */
export const TileBand = ({ isPage, children }: TileBandProps) => (
  <div ref={isPage ? undefined : stopWhileWide} className={isPage ? styles.page : styles.band}>
    {children}
  </div>
)
