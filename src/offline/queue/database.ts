import { openDB, type DBSchema, type IDBPDatabase } from 'idb'
import { accountHere } from '@/core/authService'
import type {
  ChecklistCopy,
  InspectionDraft,
  OfflineTask,
  PendingCalculation,
  PendingEvidence,
  PendingInspection,
} from './records'

export interface OfflineStores extends DBSchema {
  tasks: { key: string; value: OfflineTask; indexes: { syncStatus: string } }
  pendingCalculations: { key: string; value: PendingCalculation; indexes: { localTaskId: string } }
  pendingEvidence: { key: string; value: PendingEvidence; indexes: { localTaskId: string } }
  pendingInspections: { key: string; value: PendingInspection }
  /** What has been entered into inspections that are not finished. */
  inspectionDrafts: { key: string; value: InspectionDraft; indexes: { assetId: string } }
  /** Their photographs, by the inspection and the checklist's item. */
  draftPhotos: { key: [draft: string, item: string]; value: File[] }
  checklists: { key: string; value: ChecklistCopy }
  /** Not used any more; devices still have it. */
  inspectionPacks: { key: string; value: { id: string } }
}

export type OfflineDatabase = IDBPDatabase<OfflineStores>

/** Where records wait to be sent. */
export type WaitingStore = 'pendingCalculations' | 'pendingEvidence' | 'pendingInspections'

const opened = new Map<string, Promise<OfflineDatabase>>()

function createStores(database: OfflineDatabase, version: number) {
  const key = { keyPath: 'id' }
  if (version < 2) {
    database.createObjectStore('inspectionDrafts', key).createIndex('assetId', 'assetId')
    database.createObjectStore('draftPhotos')
    database.createObjectStore('checklists', key)
  }
  if (version > 0) return
  database.createObjectStore('tasks', key).createIndex('syncStatus', 'syncStatus')
  database.createObjectStore('pendingCalculations', key).createIndex('localTaskId', 'localTaskId')
  database.createObjectStore('pendingEvidence', key).createIndex('localTaskId', 'localTaskId')
  database.createObjectStore('pendingInspections', key)
  database.createObjectStore('inspectionPacks', key)
}

/** Whose work this device keeps at the moment; known without a network. */
export function accountOnDevice() {
  const account = accountHere()
  if (!account) throw new Error('No authenticated session.')
  return account
}

/** Each account has a database of its own: people who share a device neither see nor send one another's work. */
export async function openOfflineDatabase(account = accountOnDevice()): Promise<OfflineDatabase> {
  const known = opened.get(account)
  if (known) return known
  const forget = () => opened.delete(account)
  const opening = openDB<OfflineStores>(`norva_site_safety_offline_${account}`, 2, {
    upgrade: createStores,
    // A newer version of the application, in another tab, cannot open the database before this tab closes it.
    blocking: (_current, _next, { target }) => {
      forget()
      ;(target as IDBDatabase).close()
    },
    // Browsers may drop a connection, as some phones do behind a locked screen.
    terminated: forget,
  })
  opened.set(account, opening)
  opening.catch(forget)
  return opening
}
