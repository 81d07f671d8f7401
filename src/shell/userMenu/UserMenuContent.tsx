/*
 * Fills the user menu with the person's details, the language and theme fields and the sign-out
 * button. The network state and the counts of unsent work each may add a warning, and AskingButton
 * gets them as one text.
 */
import { LogOut } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail, ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { useRoleLabel } from '@/core/useRoleLabel'
import { getPendingCounts } from '@/offline/offlineQueue'
import { AskingButton } from '@/ui/AskingButton'
import { AvatarButton } from './AvatarButton'
import { LanguageSelect } from './LanguageSelect'
import { ThemeSelect } from './ThemeSelect'
import type { useAvatarUpload } from './useAvatarUpload'
import styles from './UserMenu.module.css'

export function UserMenuContent({ avatarUpload }: { avatarUpload: ReturnType<typeof useAvatarUpload> }) {
  const { t } = useTranslation('shell')
  const { profile, signOut } = useAuth()
  const role = useRoleLabel(profile)
  // A failed count becomes a result without a message, and only `value` is read here, so the menu
  // shows no error for it.
  const { value: unsent } = useLoaded(() => getPendingCounts().then(ok, () => fail('')))
  // Without counts the empty object gives false; one count above zero is enough for true.
  const isWaiting = Object.values(unsent ?? {}).some(Boolean)
  const isOnline = useOnlineStatus()
  // Offline with work waiting gives both texts, joined by a space; online with nothing waiting
  // leaves an empty text.
  const warnings = [!isOnline && t('signOutOffline'), isWaiting && t('signOutWaits')]
  return (
    <div className={styles.content}>
      <div className={styles.identity}>
        <AvatarButton uploading={avatarUpload.uploading} onPick={avatarUpload.uploadAvatar} />
        <ErrorMessage>{avatarUpload.error}</ErrorMessage>
        <bdi className={styles.name}>{profile?.fullName}</bdi>
        <bdi className={styles.detail}>{profile?.email}</bdi>
        <span className={styles.detail}>{role}</span>
      </div>
      <LanguageSelect />
      <ThemeSelect />
      <AskingButton asks={warnings.filter(Boolean).join(' ')} variant="ghost" fullWidth onClick={signOut}>
        <LogOut size={16} aria-hidden />
        {t('signOutAction')}
      </AskingButton>
    </div>
  )
}
