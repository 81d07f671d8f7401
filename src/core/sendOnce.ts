import type { ServiceResult } from './serviceResult'
import { keepInTab, readFromTab } from './tabStorage'

/** Files have no text of their own. */
const describe = (_: string, value: unknown) =>
  value instanceof Blob ? [value.size, value instanceof File && [value.name, value.lastModified]] : value

/**
 * Gives a request an id of its own. The same again after a failure is the same request, also after a reload, for perhaps
 * only its answer was lost: the backend then answers with the record that is there, and makes no second one. Of each kind
 * the last request is known.
 */
export async function sendOnce<T>(
  kind: string,
  content: unknown,
  send: (id: string) => Promise<ServiceResult<T>>,
): Promise<ServiceResult<T>> {
  const key = `unanswered ${kind}`
  const request = JSON.stringify(content, describe)
  const last = () => readFromTab<{ request: string; id: string }>(key)
  const before = last()
  const id = before?.request === request ? before.id : crypto.randomUUID()
  keepInTab(key, { request, id })
  const answer = await send(id)
  if (answer.success && last()?.id === id) keepInTab(key, null)
  return answer
}
