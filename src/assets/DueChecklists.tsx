import { useEffect } from 'react'
import { useAuth } from '@/core/auth'
import { canWriteRecords } from '@/core/roles'
import { useOnlineStatus } from '@/core/useOnlineStatus'

/** Leaves the network to what its user opens first. */
const FIRST_PAGES_MS = 10_000

/** Takes what an inspector needs where there is no network: the pages, and then the checklists that they show. */
async function takeAlong() {
  await Promise.all([import('./RunInspectionPage'), import('./AssetRegistryPage')])
  const { keepDueChecklists } = await import('./inspection/readyChecklists')
  await keepDueChecklists()
}

/** Shows nothing: it has ready on the device what somebody may inspect where there is no network. */
export function DueChecklists() {
  const { profile } = useAuth()
  const isOnline = useOnlineStatus()
  const isInspector = canWriteRecords(profile?.roleKey)
  useEffect(() => {
    if (!isOnline || !isInspector) return undefined
    // What the network keeps away is asked for again when it returns.
    const timer = setTimeout(() => takeAlong().catch(() => {}), FIRST_PAGES_MS)
    return () => clearTimeout(timer)
  }, [isOnline, isInspector])
  return null
}
