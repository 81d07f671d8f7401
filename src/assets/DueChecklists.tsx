import { useEffect } from 'react'
import { useAuth } from '@/core/auth'
import { canWriteRecords } from '@/core/roles'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { keepDueChecklists } from './inspection/readyChecklists'

/** Shows nothing: it has ready on the device what somebody may inspect where there is no network. */
export function DueChecklists() {
  const { profile } = useAuth()
  const isOnline = useOnlineStatus()
  const isInspector = canWriteRecords(profile?.roleKey)
  useEffect(() => {
    if (!isOnline || !isInspector) return
    void keepDueChecklists()
    // Without their code the pages would not open there.
    for (const page of [import('./RunInspectionPage'), import('./AssetRegistryPage')]) page.catch(() => {})
  }, [isOnline, isInspector])
  return null
}
