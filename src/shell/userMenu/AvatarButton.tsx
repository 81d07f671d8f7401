import { Camera, LoaderCircle } from 'lucide-react'
import { useRef, type ChangeEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { Avatar } from './Avatar'
import styles from './UserMenu.module.css'

interface AvatarButtonProps {
  uploading: boolean
  onPick: (file: File | undefined) => void
}

/** Shows the picture and lets its owner choose another. */
export function AvatarButton({ uploading, onPick }: AvatarButtonProps) {
  const { t } = useTranslation('shell')
  const { profile } = useAuth()
  const chooser = useRef<HTMLInputElement>(null)

  function handlePick({ currentTarget }: ChangeEvent<HTMLInputElement>) {
    const file = currentTarget.files?.[0]
    // Emptied, so that picking the same file again counts as a change.
    currentTarget.value = ''
    onPick(file)
  }

  return (
    <>
      <button
        type="button"
        className={styles.avatarButton}
        aria-label={t('changeAvatarAction')}
        title={t('changeAvatarAction')}
        disabled={uploading}
        onClick={() => chooser.current?.click()}
      >
        <Avatar profile={profile} size={48} />
        <span className={styles.badge}>
          {uploading ? <LoaderCircle size={12} className={styles.spinning} /> : <Camera size={12} />}
        </span>
      </button>
      <input
        ref={chooser}
        type="file"
        accept="image/png,image/jpeg,image/webp"
        hidden
        onChange={handlePick}
      />
    </>
  )
}
