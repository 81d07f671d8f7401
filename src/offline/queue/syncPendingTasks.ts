import { UNANSWERED } from '@/core/serviceResult'
import type { OfflineDatabase } from './database'
import type { OfflineTask } from './records'
import { answerOf, backend, note, sendEach, type Queue } from './sending'

/** Creates on the server what exists on this device only. */
export async function syncPendingTasks(queue: Queue) {
  const tasks = await queue.database.getAllFromIndex('tasks', 'syncStatus', 'pending_create')
  return sendEach(queue, tasks, async (task) => {
    const created = await answerOf(createOnServer(task))
    if (created.success) {
      await adoptServerId(queue.database, task, created.data)
      return 'synced'
    }
    if (created.code === UNANSWERED) return 'waiting'
    await note(queue, 'tasks', { ...task, syncStatus: 'sync_failed', syncError: created.message })
    return 'failed'
  })
}

/** The backend answers a task that it has already under this id with the one it has. */
const createOnServer = ({ id, activityKey, title, description, context }: OfflineTask) =>
  backend.call(
    'create_norva_site_safety_task',
    {
      p_activity_key: activityKey,
      p_site_id: null,
      p_title: title,
      p_description: description,
      p_context: context,
      p_capture_id: id,
    },
    { unconfirmed: 'Unable to sync this task.', gives: ({ taskId }: { taskId: string }) => taskId },
  )

/** Replaces the task's local id with the server's, together with all records that wait for the task. */
async function adoptServerId(database: OfflineDatabase, task: OfflineTask, serverId: string) {
  const change = database.transaction(['tasks', 'pendingCalculations', 'pendingEvidence'], 'readwrite')
  const tasks = change.objectStore('tasks')
  const calculations = change.objectStore('pendingCalculations')
  const evidence = change.objectStore('pendingEvidence')
  const [itsCalculations, itsEvidence] = await Promise.all([
    calculations.index('localTaskId').getAll(task.id),
    evidence.index('localTaskId').getAll(task.id),
  ])
  await Promise.all([
    tasks.delete(task.id),
    tasks.put({ ...task, id: serverId, serverId, syncStatus: 'synced', syncError: null }),
    ...itsCalculations.map((record) => calculations.put({ ...record, localTaskId: serverId })),
    ...itsEvidence.map((record) => evidence.put({ ...record, localTaskId: serverId })),
    change.done,
  ])
}
