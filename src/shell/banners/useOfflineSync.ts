import { useCallback, useEffect, useRef, useState } from 'react'
import { currentUserService } from '@/core/currentUserService'
import { useEvery } from '@/core/useEvery'
import {
  clearInspectionPacks,
  getPendingCounts,
  isSending,
  subscribeToQueue,
  syncOfflineQueue,
} from '@/offline/offlineQueue'

const NOTHING_WAITS = {
  tasks: 0,
  calculations: 0,
  evidence: 0,
  inspections: 0,
  underWay: 0,
  unheard: 0,
  failed: 0,
}

/** A device whose store fails leaves what was known of it, and every button as usable as before. */
const ignoreFailure = () => {}

/**
 * What waits on this device, and the one place that has it sent: at the start, when the network returns, on request, and each
 * minute while an inspection or a record's file got no answer.
 */
export function useOfflineSync(isOnline: boolean) {
  const [counts, setCounts] = useState(NOTHING_WAITS)
  const [isSyncing, setSyncing] = useState(false)
  const run = useRef({ isGoing: false, isWanted: false })

  const readCounts = useCallback(() => getPendingCounts().then(setCounts, ignoreFailure), [])

  const sync = useCallback(async () => {
    const current = run.current
    // What the network's return asks for during a run follows it: the run may have lost its answers.
    current.isWanted = navigator.onLine
    if (current.isGoing) return
    current.isGoing = true
    while (current.isWanted) {
      current.isWanted = false
      setSyncing(true)
      await syncOfflineQueue().catch(ignoreFailure)
      await readCounts()
    }
    current.isGoing = false
    setSyncing(false)
  }, [readCounts])

  useEffect(() => {
    void readCounts()
    clearInspectionPacks().catch(ignoreFailure)
    return subscribeToQueue(() => void readCounts())
  }, [readCounts])

  useEffect(() => {
    if (isOnline) void sync()
  }, [isOnline, sync])

  // A browser that was online all the time does not tell when the backend can be reached again. A run without answers would
  // hold up the next inspection, so a small question goes ahead. So would one more run behind another that still sends.
  const isDue = !isSyncing && counts.unheard > 0
  const syncAgain = useCallback(async () => {
    if (isDue && (await currentUserService.getCurrentUser()).success && !(await isSending())) await sync()
  }, [isDue, sync])
  useEvery(60_000, syncAgain)

  return { counts, isSyncing, sync }
}
