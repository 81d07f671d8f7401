import { withPatience } from '@/core/patience'
import { announceQueued } from './queueChanges'
import { oneTabAtATime } from './oneTabAtATime'
import { sendRecordFiles } from './recordFiles'
import { openQueue } from './sending'
import { syncPendingCalculations } from './syncPendingCalculations'
import { syncPendingEvidence } from './syncPendingEvidence'
import { syncPendingInspections } from './syncPendingInspections'
import { syncPendingTasks } from './syncPendingTasks'

/** Whoever sends anything of the queue holds this lock. */
export const SYNC = 'norva_site_safety_sync'

/** What became of the records that a run tried to send. */
export interface SyncSummary {
  tasksSynced: number
  tasksFailed: number
  calculationsSynced: number
  calculationsFailed: number
  evidenceSynced: number
  evidenceFailed: number
  inspectionsSynced: number
  inspectionsFailed: number
}

/**
 * Sends what the signed-in account has waiting on this device, record by record. Runs never overlap: one that is started
 * meanwhile, also in another tab, waits for its turn. Rejects when the device's store fails.
 */
export async function syncOfflineQueue(): Promise<SyncSummary> {
  const files = sendRecordFiles().catch(() => {})
  const summary = await oneTabAtATime(SYNC, sendQueue)
  await withPatience(files)
  return summary
}

/** Whether somebody sends now, also another page or tab. Browsers tell it to secure addresses only. */
export async function isSending() {
  const locks = await navigator.locks?.query()
  return Boolean(locks?.held?.some(({ name }) => name === SYNC))
}

async function sendQueue(): Promise<SyncSummary> {
  const queue = await openQueue()
  const tasks = await syncPendingTasks(queue)
  const calculations = await syncPendingCalculations(queue)
  const evidence = await syncPendingEvidence(queue)
  const inspections = await syncPendingInspections(queue)
  announceQueued()
  return {
    tasksSynced: tasks.synced,
    tasksFailed: tasks.failed,
    calculationsSynced: calculations.synced,
    calculationsFailed: calculations.failed,
    evidenceSynced: evidence.synced,
    evidenceFailed: evidence.failed,
    inspectionsSynced: inspections.synced,
    inspectionsFailed: inspections.failed,
  }
}
