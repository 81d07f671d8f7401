import { authService } from './authService'
import { currentUserService, NO_PROFILE, type UserProfile } from './currentUserService'
import { forgetOnDevice, keepOnDevice, readFromDevice } from './deviceStorage'
import { portalService, type PortalIdentity } from './portalService'

/** A member of the organisation's staff, or someone of a contractor; never both. */
export interface Identity {
  profile: UserProfile | null
  portal: PortalIdentity | null
}

export const NOBODY: Identity = { profile: null, portal: null }

/** The identity of somebody whose account was deactivated while they were signed in. */
export const DEACTIVATED: Identity = { ...NOBODY }

/** That of somebody whose session has ended elsewhere, as with a new password. */
export const EXPIRED: Identity = { ...NOBODY }

/** Asks whose session this is. Null when the backend did not answer: the identity known so far stays. */
export async function loadIdentity(): Promise<Identity | null> {
  const user = await currentUserService.getCurrentUser()
  if (user.success) return { profile: user.data, portal: null }
  const portal = await portalService.whoami()
  if (portal.code === 'DEACTIVATED') return DEACTIVATED
  if (portal.data) return { profile: null, portal: portal.data }
  if (!portal.success || user.message !== NO_PROFILE) return null
  return (await authService.hasEnded()) ? EXPIRED : NOBODY
}

const KEPT = 'norva_site_safety_identity'

/** Beside the session, for a start without a network. */
export const keepIdentity = (account: string | undefined, identity: Identity) =>
  keepOnDevice(KEPT, JSON.stringify({ account, identity }))

export const forgetIdentity = () => forgetOnDevice(KEPT)

/** Who this account was when the backend last said so. */
export function lastIdentity(account: string | undefined): Identity {
  const kept = JSON.parse(readFromDevice(KEPT) ?? '{}') as { account?: string; identity?: Identity }
  return (kept.account === account && kept.identity) || NOBODY
}
