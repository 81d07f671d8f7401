import { accountOnDevice, openOfflineDatabase } from './database'
import { oneTabAtATime } from './oneTabAtATime'
import { syncPendingCalculations } from './syncPendingCalculations'
import { syncPendingEvidence } from './syncPendingEvidence'
import { syncPendingInspections } from './syncPendingInspections'
import { syncPendingTasks } from './syncPendingTasks'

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
export const syncOfflineQueue = () => oneTabAtATime('norva_site_safety_sync', sendQueue)

async function sendQueue(): Promise<SyncSummary> {
  const account = accountOnDevice()
  const queue = { account, database: await openOfflineDatabase(account) }
  const tasks = await syncPendingTasks(queue)
  const calculations = await syncPendingCalculations(queue)
  const evidence = await syncPendingEvidence(queue)
  const inspections = await syncPendingInspections(queue)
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
