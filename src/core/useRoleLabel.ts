import { useTranslation } from 'react-i18next'
import type { UserProfile } from './currentUserService'

/** What a person's role is called in the interface language. */
export function useRoleLabel(profile: UserProfile | null): string {
  const { t } = useTranslation('common')
  if (!profile) return ''
  const key = profile.isOwner ? 'owner' : profile.roleKey
  return key
    ? t(`roles.${key}` as 'roles.owner', { defaultValue: profile.roleName || key })
    : profile.roleName
}
