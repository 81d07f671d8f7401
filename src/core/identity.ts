import { currentUserService, type UserProfile } from './currentUserService'
import { isOfflineError } from './isOfflineError'
import { portalService, type PortalIdentity } from './portalService'

/** A member of the organisation's staff, or someone of a contractor; never both. */
export interface Identity {
  profile: UserProfile | null
  portal: PortalIdentity | null
}

export const NOBODY: Identity = { profile: null, portal: null }

/** Who the session belongs to. Null when nobody answered, so that what is known can stay. */
export async function loadIdentity(): Promise<Identity | null> {
  const user = await currentUserService.getCurrentUser()
  if (user.success) return { profile: user.data, portal: null }
  if (isOfflineError(user.message)) return null
  const portal = await portalService.whoami()
  if (portal.success) return portal.data ? { profile: null, portal: portal.data } : NOBODY
  return isOfflineError(portal.message) ? null : NOBODY
}
