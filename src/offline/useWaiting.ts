import { useEffect } from 'react'
import { fail, ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { listPendingInspections, listRecordFiles, subscribeToQueue } from './offlineQueue'

function useWaiting<Entry>(list: () => Promise<Entry[]>, about?: string) {
  const { value, reload } = useLoaded(() => list().then(ok<Entry[]>, () => fail('')), [about])
  useEffect(() => subscribeToQueue(() => void reload()), [reload])
  return value ?? []
}

/** The account's inspections that are still on this device, whole or in part: all, or those of one asset. */
export const useWaitingInspections = (asset?: string) =>
  useWaiting(
    async () => (await listPendingInspections()).filter(({ assetId }) => !asset || assetId === asset),
    asset,
  )

/** The account's files that wait on this device for a record, or for any. */
export const useWaitingFiles = (record?: string) => useWaiting(() => listRecordFiles(record), record)
