import {
  getOfflineTask,
  listOfflineTasks,
  listPendingCalculationsForTask,
  type OfflineTask,
} from '@/offline/offlineQueue'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type { CalculationRecord, TaskDetail, TaskHazard, TaskSummary } from './records'
import { TASK_LISTS } from './taskLists'
import { whatDeviceHolds } from './whatDeviceHolds'

type Summarized = Pick<OfflineTask, keyof TaskSummary>

/** What lists say of a task that is known better. */
export const toSummary = ({ id, title, status, activityKey, createdAt, syncStatus }: Summarized) =>
  ({ id, title, status, activityKey, createdAt, syncStatus }) as TaskSummary

/** What this device knows of all tasks, newest first. */
export async function listDeviceTasks(): Promise<ServiceResult<TaskSummary[]>> {
  const tasks = await listOfflineTasks()
  return ok(tasks.map(toSummary).toSorted((one, other) => other.createdAt.localeCompare(one.createdAt)))
}

/** The tasks that the server does not have. */
export async function listUnsyncedTasks(): Promise<TaskSummary[]> {
  const tasks = await whatDeviceHolds(listOfflineTasks())
  return tasks.filter(({ syncStatus }) => syncStatus !== 'synced').map(toSummary)
}

const inEnglishOnly = <Texts extends object>(texts: Texts) => ({
  ...texts,
  titleAr: null,
  descriptionAr: null,
})

/** A copy of a server's task has only what lists of tasks say: what else belongs to it is not known here. */
const UNKNOWN = Object.fromEntries(TASK_LISTS.map((list) => [list, 'Task service unavailable.']))

/** The results of a task that wait on this device to be sent. */
export async function listWaitingCalculations(taskId: string) {
  const waiting = await listPendingCalculationsForTask(taskId)
  return waiting.map(
    ({ id, calculatorKey, calculatorVersion, inputs, outputs }) =>
      ({ id, calculatorKey, calculatorVersion, inputs, outputs, computedAt: null }) as CalculationRecord,
  )
}

/** A task as this device knows it. */
export async function readDeviceTask(taskId: string, missing: string): Promise<ServiceResult<TaskDetail>> {
  const task = await getOfflineTask(taskId)
  if (!task) return fail(missing)
  return ok({
    ...toSummary(task),
    canEdit: true,
    description: task.description,
    countryCode: task.countryCode,
    syncError: task.syncError,
    context: Object.entries(task.context).map(([fieldKey, fieldValue]) => ({ fieldKey, fieldValue })),
    hazards: task.hazards.map(inEnglishOnly<Omit<TaskHazard, 'titleAr' | 'descriptionAr'>>),
    controls: task.controls.map(inEnglishOnly),
    calculations: await listWaitingCalculations(taskId),
    requirementSuggestions: [],
    unread: task.syncStatus === 'synced' ? UNKNOWN : {},
  })
}
