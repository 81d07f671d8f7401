/*
 * Renders the button with the person's picture and name and, while the layout state has the menu
 * open, the panel with its content. The content is mounted anew at each opening, so what must
 * outlast a closed panel is held here and passed down.
 */
import { ChevronDown } from 'lucide-react'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { PopupPanel } from '@/ui/PopupPanel'
import { useAppLayout } from '../appLayoutState'
import { Avatar } from './Avatar'
import { useAvatarUpload } from './useAvatarUpload'
import styles from './UserMenu.module.css'
import { UserMenuContent } from './UserMenuContent'

/**
 * `collapsed` drops the visible name and the arrow; the name still reaches screen readers through
 * the button's aria-label.
 */
export function UserMenu({ collapsed }: { collapsed: boolean }) {
  const { t } = useTranslation('shell')
  const { profile } = useAuth()
  // Undefined without a profile; button and panel are then labelled with the plain "open" text.
  const name = profile?.fullName
  // The button toggles, while the panel is given only the way to close.
  const { userMenuOpen, toggleUserMenu, closeUserMenu } = useAppLayout()
  const trigger = useRef<HTMLButtonElement>(null)
  // Held here, so that an upload goes on while the panel is closed.
  const avatarUpload = useAvatarUpload()
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.trigger}
        aria-label={name ? `${t('openUserMenu')}: ${name}` : t('openUserMenu')}
        aria-haspopup="dialog"
        aria-expanded={userMenuOpen}
        onClick={toggleUserMenu}
      >
        <Avatar profile={profile} size={34} />
        {!collapsed && (
          <>
            <bdi className={styles.triggerName}>{name}</bdi>
            <ChevronDown size={16} aria-hidden className={styles.openMark} />
          </>
        )}
      </button>
      {userMenuOpen && (
        <PopupPanel
          trigger={trigger}
          side="above"
          width={260}
          label={name || t('openUserMenu')}
          onClose={closeUserMenu}
        >
          <UserMenuContent avatarUpload={avatarUpload} />
        </PopupPanel>
      )}
    </>
  )
}
