import { cacheServerTasks } from '@/core/offlineQueue'
import type { SafetyActivityKey } from '../activities'
import type { NewTask } from './records'
import { tasks } from './services'
import { onServer } from './whereabouts'

/** The last task that was asked for in vain, though perhaps only its answer was lost. */
let unanswered: { task: string; captureId: string } | undefined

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

/** Plans a job. The same again after a failure is the same task, so that a lost answer makes no second one. */
export const createTask = (activityKey: SafetyActivityKey, newTask: NewTask) =>
  onServer({ offline: 'A NEW TASK NEEDS AN INTERNET CONNECTION' }, async () => {
    const { title, description, context } = newTask
    const task = JSON.stringify([activityKey, newTask])
    const captureId = unanswered?.task === task ? unanswered.captureId : crypto.randomUUID()
    const created = await tasks.call(
      'create_norva_site_safety_task',
      {
        p_activity_key: activityKey,
        p_site_id: null,
        p_title: title,
        p_description: description || null,
        p_context: context,
        p_capture_id: captureId,
      },
      {
        unconfirmed: 'Unable to create this task.',
        gives: ({ taskId }: { taskId: string }) => ({ taskId }),
      },
    )
    unanswered = created.success ? undefined : { task, captureId }
    if (created.success) void keepCopy(created.data.taskId, activityKey, newTask)
    return created
  })
