import { useEffect } from 'react'
import { useAuth } from '@/core/auth'
import { fetchLater } from '@/core/fetching'
import { canWriteRecords } from '@/core/roles'
import { useOnlineStatus } from '@/core/useOnlineStatus'

/** Takes what an inspector needs where there is no network: the pages, and then the checklists that they show. */
async function takeAlong() {
  await fetchLater(() => import('./RunInspectionPage'))
  await fetchLater(() => import('./AssetRegistryPage'))
  const { keepDueChecklists } = await fetchLater(() => import('./inspection/readyChecklists'))
  await fetchLater(keepDueChecklists)
}

/** Shows nothing: it has ready on the device what somebody may inspect where there is no network. */
export function DueChecklists() {
  const { profile } = useAuth()
  const isOnline = useOnlineStatus()
  const isInspector = canWriteRecords(profile?.roleKey)
  useEffect(() => {
    // What the network keeps away is asked for again when it returns.
    if (isOnline && isInspector) takeAlong().catch(() => {})
  }, [isOnline, isInspector])
  return null
}
