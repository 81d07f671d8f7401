import { useCallback, useEffect, useSyncExternalStore } from 'react'
import { useAuth } from '@/core/auth'
import { createAnnouncer } from '@/core/createAnnouncer'
import { peopleIdentityService, type MyIdentity } from './peopleIdentityService'

interface Held {
  /** Whose identity this is. */
  userId?: string
  identity: MyIdentity | null
  /** The backend was asked, whether or not it answered. */
  loaded: boolean
}

const NOTHING: Held = { identity: null, loaded: false }

let held = NOTHING

const { subscribe, announce } = createAnnouncer(() => {
  // Forget it: the next person on this device may be somebody else.
  held = NOTHING
})

function hold(next: Held) {
  held = next
  announce()
}

async function loadMyIdentity(userId: string) {
  if (held.userId !== userId) hold({ ...NOTHING, userId })
  const { data } = await peopleIdentityService.getMyIdentity()
  // Somebody else may have signed in meanwhile.
  if (held.userId === userId) hold({ userId, identity: data, loaded: true })
  return data
}

/** Who the signed-in person is on site, and how they sign. One answer serves every screen. */
export function useMyIdentity() {
  const userId = useAuth().profile?.id
  const current = useSyncExternalStore(subscribe, () => held)
  const { identity, loaded } = current.userId === userId ? current : NOTHING

  useEffect(() => {
    const isKnownOrAsked = held.userId === userId && (held.identity || !held.loaded)
    if (userId && !isKnownOrAsked) void loadMyIdentity(userId)
  }, [userId])

  const refresh = useCallback(async () => (userId ? loadMyIdentity(userId) : null), [userId])
  return { identity, loaded, refresh }
}
