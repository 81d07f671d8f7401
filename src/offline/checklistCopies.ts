/*
 * Keeps copies of checklists in the device's database, stamped with the time they were stored, and
 * reads them back.
 */
import { now } from '@/core/clock'
import { openOfflineDatabase } from './queue/database'
import type { ChecklistCopy } from './queue/records'

const KEPT_MS = 30 * 86_400_000

/** Keeps checklists on the device, and drops those that nobody has needed for a month. */
export async function keepChecklistCopies(copies: Omit<ChecklistCopy, 'readAt'>[]) {
  const { store, done } = (await openOfflineDatabase()).transaction('checklists', 'readwrite')
  const old = (await store.getAll()).filter(({ readAt }) => readAt < now() - KEPT_MS)
  // The deletions are asked for before the writes, so an old copy that is being stored anew
  // survives.
  await Promise.all([
    ...old.map(({ id }) => store.delete(id)),
    ...copies.map((copy) => store.put({ ...copy, readAt: now() })),
    done,
  ])
}

export const listChecklistCopies = async () => (await openOfflineDatabase()).getAll('checklists')

export const getChecklistCopy = async (assetId: string) =>
  (await openOfflineDatabase()).get('checklists', assetId)
