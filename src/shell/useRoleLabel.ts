import { useTranslation } from 'react-i18next'
import type { UserProfile } from '@/core/currentUserService'

/** What a person's role is called in the interface language; nothing for the moment until its names have been fetched. */
export function useRoleLabel(profile: UserProfile | null): string {
  const { t, ready } = useTranslation('people', { useSuspense: false })
  if (!profile || !ready) return ''
  const key = profile.isOwner ? 'owner' : profile.roleKey
  return key
    ? t(`roles.${key}` as 'roles.owner', { defaultValue: profile.roleName || key })
    : profile.roleName
}
