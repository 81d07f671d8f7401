import type { UserProfile } from '@/core/currentUserService'

/** Clients, projects and sites are kept in order by the owner and the admins. */
export const managesPlaces = (profile: UserProfile | null) =>
  profile !== null && (profile.isOwner || profile.roleKey === 'admin')
