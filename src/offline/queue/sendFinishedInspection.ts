import { oneTabAtATime } from './oneTabAtATime'
import { announceQueued } from './queueChanges'
import { openQueue, sendEach } from './sending'
import { SYNC, syncOfflineQueue } from './syncOfflineQueue'
import { recordInspection, type InspectionAttempt } from './syncPendingInspections'

const WAITING: InspectionAttempt = { became: 'waiting', outcome: null, refusal: '' }

/**
 * Records an inspection that has just been put into the queue, for a page that waits for the answer; its photos and its
 * signature follow from the queue. One that the backend refuses leaves the queue while the page is open, which still has it, for
 * its inspector to correct.
 */
export async function sendFinishedInspection(
  id: string,
  isPageOpen: () => boolean,
): Promise<InspectionAttempt> {
  if (!navigator.onLine) return WAITING
  let attempt = WAITING
  const work = async () => {
    const queue = await openQueue()
    const queued = await queue.database.get('pendingInspections', id)
    // Another tab was quicker.
    if (!queued) attempt = { ...WAITING, became: 'synced' }
    else {
      await sendEach(queue, [queued], async (inspection) => {
        attempt = await recordInspection(queue, inspection)
        return attempt.became
      })
    }
    if (attempt.refusal && isPageOpen()) await queue.database.delete('pendingInspections', id)
  }
  // Whatever fails here, the inspection waits on the device.
  await oneTabAtATime(SYNC, work).catch(() => {})
  announceQueued()
  if (attempt.became === 'synced') void syncOfflineQueue().catch(() => {})
  return attempt
}
