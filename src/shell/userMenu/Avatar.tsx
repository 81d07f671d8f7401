import type { SyntheticEvent } from 'react'
import type { UserProfile } from '@/core/currentUserService'
import styles from './UserMenu.module.css'

/** Without a network the letter below shows again. */
function hidePicture({ currentTarget }: SyntheticEvent<HTMLImageElement>) {
  currentTarget.hidden = true
}

/** The person's picture, or the first letter of the name. */
export function Avatar({ profile, size }: { profile: UserProfile | null; size: number }) {
  const picture = profile?.avatarUrl
  const [initial = '?'] = profile?.fullName.trim() ?? ''
  return (
    <span
      className={styles.avatar}
      style={{ width: size, height: size, fontSize: size / 2 }}
      data-initial={initial.toLocaleUpperCase()}
    >
      {picture && <img key={picture} src={picture} alt="" onError={hidePicture} />}
    </span>
  )
}
