import { isOffline } from '@/core/isOfflineError'
import { fail, type ServiceResult } from '@/core/serviceResult'

/** Whether the server has never heard of this task. */
export const isOnDeviceOnly = (taskId: string) => taskId.startsWith('local-')

/** Whether what belongs to this task can only be kept on this device for now. */
export const hasToWait = (taskId: string) => isOffline() || isOnDeviceOnly(taskId)

interface Refusals {
  /** What to say without a network. */
  offline: string
  taskId?: string
  /** What to say of a task that the server does not have yet. */
  unsynced?: string
}

/** Does what only the server can do, or says at once why it has to wait. */
export async function onServer<T>(
  { offline, taskId = '', unsynced = '' }: Refusals,
  work: () => Promise<ServiceResult<T>>,
): Promise<ServiceResult<T>> {
  if (isOffline()) return fail(offline)
  return isOnDeviceOnly(taskId) ? fail(unsynced) : work()
}
