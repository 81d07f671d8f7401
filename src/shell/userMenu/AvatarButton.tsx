/*
 * Shows the person's picture as a button that, through a ref, clicks the file chooser beside it.
 * The chosen picture goes to onPick; the upload itself and the `uploading` flag belong to the
 * parent.
 */
import { Camera, LoaderCircle } from 'lucide-react'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { FileChooser } from '@/ui/FileChooser'
import { Avatar } from './Avatar'
import styles from './UserMenu.module.css'

interface AvatarButtonProps {
  /**
   * While true, the button is disabled and a spinner replaces the camera, so no second picture can
   * be chosen from here.
   */
  uploading: boolean
  onPick: (picture: File) => void
}

/** Shows the picture and lets its owner choose another. */
export function AvatarButton({ uploading, onPick }: AvatarButtonProps) {
  const { t } = useTranslation('shell')
  const { profile } = useAuth()
  const chooser = useRef<HTMLInputElement>(null)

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
      <FileChooser
        ref={chooser}
        accept="image/png,image/jpeg,image/webp"
        onPick={([picture]) => onPick(picture!)}
      />
    </>
  )
}
