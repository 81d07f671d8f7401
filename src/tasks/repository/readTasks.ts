/*
 * Reads tasks for lists and for the detail view, choosing between the server and this device.
 * Offline, or for an id that only this device knows, the device answers; otherwise the server
 * does, and its answer is also cached for reading offline later. Calculations still waiting here
 * are merged into those the server has. A detail can arrive with some lists unread, and
 * `completeTask` then asks for just those again.
 */
import { cacheServerTasks } from '@/offline/offlineQueue'
import { isOffline } from '@/core/isOfflineError'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import {
  listDeviceTasks,
  listUnsyncedTasks,
  listWaitingCalculations,
  readDeviceTask,
  toSummary,
} from './deviceTasks'
import type { CalculationRecord, StoredTask, TaskDetail, TaskLists, TaskSummary } from './records'
import { tasks } from './services'
import { readTaskLists } from './taskLists'
import { whatDeviceHolds } from './whatDeviceHolds'
import { isOnDeviceOnly } from './whereabouts'

const COLUMNS = `id, title, status, activityKey:activity_key, countryCode:country_code, description,
  createdAt:created_at`

/** Tasks that only this device has come first, then the server's, newest first. */
export const listTasks = () =>
  tasks.attempt<TaskSummary[]>(async () => {
    if (isOffline()) return listDeviceTasks()
    const stored = await tasks.list<StoredTask>((client) =>
      client.from('safety_tasks').select(COLUMNS).order('created_at', { ascending: false }),
    )
    if (!stored.success) return stored
    const unsynced = await listUnsyncedTasks()
    // Not awaited, so the list does not wait for the device's store.
    void cacheServerTasks(stored.data)
    return ok([...unsynced, ...stored.data.map((task) => toSummary({ ...task, syncStatus: 'synced' }))])
  })

/** A result may wait here and be on the server already, when only its answer was lost. */
const withWaiting = (stored: CalculationRecord[], waiting: CalculationRecord[]) => [
  ...stored,
  ...waiting.filter(({ outputs }) => !stored.some((known) => known.outputs?.kind === outputs?.kind)),
]

/**
 * The four reads start together, but only the first can fail the whole: lists that fail are named
 * in `unread`, and a device store that fails or stays silent counts as empty.
 */
async function readServerTask(taskId: string): Promise<ServiceResult<TaskDetail>> {
  const [task, right, lists, waiting] = await Promise.all([
    tasks.ask<StoredTask | null>((client) =>
      client.from('safety_tasks').select(COLUMNS).eq('id', taskId).maybeSingle(),
    ),
    tasks.call<boolean>('norva_site_safety_can_edit_record', { p_type: 'TASK', p_id: taskId }),
    readTaskLists(taskId),
    whatDeviceHolds(listWaitingCalculations(taskId)),
  ])
  if (!task.success) return task
  // `maybeSingle` gives null, not an error, when no row has this id.
  if (!task.data) return fail('Task not found.')
  void cacheServerTasks([task.data])
  // A waiting result is dropped when the server has one of the same kind, so a stored and a
  // waiting 'gfciCompliance' show as one.
  const calculations = withWaiting(lists.calculations, waiting)
  // Only an explicit false takes editing away; a missing answer leaves it on.
  const canEdit = right.data !== false
  return ok({ ...task.data, ...lists, canEdit, calculations, syncStatus: 'synced' })
}

const NOT_ON_DEVICE = 'This offline task could not be found.'
const NEVER_OPENED =
  'This task has not been cached for offline viewing yet - open it once while online first.'

export const getTask = (taskId: string) =>
  tasks.attempt<TaskDetail>(async () => {
    // Comes before the network check, because even online the server cannot know a "local-" id.
    if (isOnDeviceOnly(taskId)) return readDeviceTask(taskId, NOT_ON_DEVICE)
    return isOffline() ? readDeviceTask(taskId, NEVER_OPENED) : readServerTask(taskId)
  })

/** The task with every list of it: reads again what could not be read, and fails when that fails again. */
export async function completeTask(task: TaskDetail): Promise<ServiceResult<TaskDetail>> {
  const missing = Object.keys(task.unread) as (keyof TaskLists)[]
  // Only the missing lists come back, so the spread below leaves the others of `task` as they
  // were. With nothing missing, nothing is read.
  const { unread, ...lists } = await readTaskLists(task.id, missing)
  const [failure] = Object.values(unread)
  if (failure) return fail(failure)
  // If calculations were unread, `task.calculations` holds only the waiting ones, and they are
  // merged with the stored ones now. If they were not, the empty list lets all of them through
  // unchanged.
  const calculations = withWaiting(lists.calculations ?? [], task.calculations)
  return ok({ ...task, ...lists, calculations, unread })
}
