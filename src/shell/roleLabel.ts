import i18next from 'i18next'
import type { UserProfile } from '@/core/currentUserService'

/** What a person's role is called in the interface language. */
export function roleLabel(profile: UserProfile | null): string {
  if (!profile) return ''
  const key = profile.isOwner ? 'owner' : profile.roleKey
  const text = key && i18next.getResource(i18next.language, 'people', `roles.${key}`)
  return text || profile.roleName || key
}
