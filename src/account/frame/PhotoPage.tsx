import { useState, type MouseEvent, type ReactNode } from 'react'
import { AuthHeader } from './AuthHeader'
import { VersionLabel } from './VersionLabel'
import styles from './PhotoPage.module.css'

interface PhotoPageProps {
  /** Where the frame shows the photo: beside what it holds, or above it. */
  photo: 'beside' | 'above'
  children: ReactNode
}

/** The page of every account screen. A click on the photo, or next to the frame, leaves only the photo to see. */
export function PhotoPage({ photo, children }: PhotoPageProps) {
  const [photoOnly, setPhotoOnly] = useState(false)

  function handleClick({ target }: MouseEvent) {
    if ((target as Element).hasAttribute('data-photo')) setPhotoOnly(!photoOnly)
  }

  return (
    <div
      role="presentation"
      data-photo
      className={photoOnly ? styles.page : `${styles.page} ${styles.framed}`}
      onClick={handleClick}
    >
      {/* Hidden and not removed: what has been typed must still be there when the form comes back. */}
      <div data-photo hidden={photoOnly} className={styles.screen}>
        <AuthHeader showVersion={false} />
        <main data-photo className={styles.content}>
          <div className={`${styles.frame} ${styles[photo]}`}>
            <div data-photo className={styles.photo} />
            <div className={styles.panel}>{children}</div>
          </div>
        </main>
        <footer data-photo className={styles.version}>
          <VersionLabel />
        </footer>
      </div>
    </div>
  )
}
