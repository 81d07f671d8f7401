import { cacheServerTasks } from '@/offline/offlineQueue'
import type { SafetyActivityKey } from '@/work/activities'
import type { NewTask } from './records'
import { tasks } from './services'
import { onServer } from './whereabouts'

/** The network may go before the task can be read, and its page has to open all the same. */
const keepCopy = (id: string, activityKey: SafetyActivityKey, { title, description }: NewTask) =>
  cacheServerTasks([
    {
      id,
      activityKey,
      title,
      description: description || null,
      status: 'DRAFT',
      countryCode: '',
      createdAt: new Date().toISOString(),
    },
  ])

/** Plans a job. */
export const createTask = (activityKey: SafetyActivityKey, newTask: NewTask) =>
  onServer({ offline: 'A NEW TASK NEEDS AN INTERNET CONNECTION' }, async () => {
    const { title, description, context } = newTask
    // An empty description is sent as null, and the copy on the device stores it the same way. The
    // site is null for each task made here.
    const created = await tasks.callOnce(
      'create_norva_site_safety_task',
      {
        p_activity_key: activityKey,
        p_site_id: null,
        p_title: title,
        p_description: description || null,
        p_context: context,
      },
      {
        unconfirmed: 'Unable to create this task.',
        // Only the id is passed on. The recording of results and the task's page both need it.
        gives: ({ taskId }: { taskId: string }) => ({ taskId }),
      },
    )
    // Only a task that the server made is copied. The copy is not awaited, so the caller can go on
    // before it is written.
    if (created.success) void keepCopy(created.data.taskId, activityKey, newTask)
    // A refusal goes back to the caller as it came, in the same shape as a success.
    return created
  })
