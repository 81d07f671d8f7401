import type { ServiceResult } from './serviceResult'

/**
 * Gives each request an id of its own. The same again after a failure is the same request, though perhaps only its answer
 * was lost: the backend then answers with the record that is there, and makes no second one.
 */
export function createRepeatable<T>() {
  let unanswered: { request: string; id: string } | undefined
  return async (content: unknown, send: (id: string) => Promise<ServiceResult<T>>) => {
    const request = JSON.stringify(content)
    const id = unanswered?.request === request ? unanswered.id : crypto.randomUUID()
    const answer = await send(id)
    unanswered = answer.success ? undefined : { request, id }
    return answer
  }
}
