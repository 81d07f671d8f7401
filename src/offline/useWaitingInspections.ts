import { useEffect } from 'react'
import { fail, ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { listPendingInspections, subscribeToQueue } from './offlineQueue'

/** The account's inspections that are still on this device, whole or in part: all, or those of one asset. */
export function useWaitingInspections(asset?: string) {
  const { value, reload } = useLoaded(
    () =>
      listPendingInspections().then(
        (all) => ok(all.filter(({ assetId }) => !asset || assetId === asset)),
        () => fail(''),
      ),
    [asset],
  )
  useEffect(() => subscribeToQueue(() => void reload()), [reload])
  return value ?? []
}
