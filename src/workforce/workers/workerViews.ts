import type { Worker } from '../workerRecords'

/** What the register can be narrowed to. Any other view is a requirement's id: who misses it. */
export const WORKER_VIEWS = ['ALL', 'GAPS', 'EXPIRED', 'EXPIRING'] as const

/** How many of a worker's credentials that are in force have this state today. */
export const countCredentials = ({ credentials }: Worker, state: 'VALID' | 'EXPIRING' | 'EXPIRED') =>
  credentials.filter((credential) => credential.state === state).length

export function isInView(worker: Worker, view: string): boolean {
  if (view === 'ALL') return true
  if (worker.status !== 'ACTIVE') return false
  if (view === 'GAPS') return worker.requirementGaps.length > 0
  if (view === 'EXPIRED' || view === 'EXPIRING') return countCredentials(worker, view) > 0
  return worker.requirementGaps.some(({ requirementId }) => requirementId === view)
}
