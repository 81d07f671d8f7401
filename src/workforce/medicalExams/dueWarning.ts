import type { MedicalExam } from '@/registers/fieldRecords'

const WEEK_MS = 7 * 24 * 60 * 60 * 1000

const dayOf = (at: number) => new Date(at).toISOString().slice(0, 10)

/** Whether a worker has to be examined again: of each, only the first examination in the list says so. */
export function dueWarnings(
  exams: readonly MedicalExam[],
  moment: number,
): Map<string, 'overdue' | 'dueSoon'> {
  const [today, horizon] = [dayOf(moment), dayOf(moment + WEEK_MS)]
  const warnings = new Map<string, 'overdue' | 'dueSoon'>()
  const seen = new Set<string>()
  for (const { id, workerId, workerStatus, nextDueAt } of exams) {
    if (seen.has(workerId)) continue
    seen.add(workerId)
    if (workerStatus !== 'ACTIVE' || !nextDueAt || nextDueAt > horizon) continue
    warnings.set(id, nextDueAt < today ? 'overdue' : 'dueSoon')
  }
  return warnings
}
