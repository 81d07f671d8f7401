/*
 * Calls one backend function with an activity key and turns its snake_case rows into camelCase
 * records. The answer may be null, so it goes through `listOf` before the rows are mapped.
 */
import { listOf } from '@/core/backendService'
import type { SafetyActivityKey } from '@/work/activities'
import type { SimilarApprovedTask } from './records'
import { tasks } from './services'

interface SimilarTaskRow {
  task_id: string
  title: string
  status: string
  updated_at: string
  hazard_count: number | string
  control_count: number | string
  calculation_count: number | string
}

/**
 * Counts may arrive as text, so `Number` makes 3 of both "3" and 3, and callers can add or compare
 * them.
 */
const toSimilarTask = (row: SimilarTaskRow): SimilarApprovedTask => ({
  taskId: row.task_id,
  title: row.title,
  status: row.status,
  updatedAt: row.updated_at,
  hazardCount: Number(row.hazard_count),
  controlCount: Number(row.control_count),
  calculationCount: Number(row.calculation_count),
})

/** Approved work of this activity that the user may open. */
export const findSimilarApprovedTasks = (activityKey: SafetyActivityKey) =>
  tasks.call(
    'find_similar_approved_norva_site_safety_tasks',
    { p_activity_key: activityKey },
    { gives: (rows: SimilarTaskRow[] | null) => listOf(rows).map(toSimilarTask) },
  )
