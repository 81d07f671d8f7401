import { currentUserService, NO_PROFILE, type UserProfile } from './currentUserService'
import { portalService, type PortalIdentity } from './portalService'

/** A member of the organisation's staff, or someone of a contractor; never both. */
export interface Identity {
  profile: UserProfile | null
  portal: PortalIdentity | null
}

export const NOBODY: Identity = { profile: null, portal: null }

/** Stands for somebody whose account was taken back while they were signed in. */
export const DEACTIVATED: Identity = { ...NOBODY }

/** Who the session belongs to. Null when the backend did not say, so that what is known can stay. */
export async function loadIdentity(): Promise<Identity | null> {
  const user = await currentUserService.getCurrentUser()
  if (user.success) return { profile: user.data, portal: null }
  const portal = await portalService.whoami()
  if (portal.message === 'YOUR ACCOUNT HAS BEEN DEACTIVATED') return DEACTIVATED
  if (portal.data) return { profile: null, portal: portal.data }
  return portal.success && user.message === NO_PROFILE ? NOBODY : null
}
