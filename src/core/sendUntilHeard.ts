import { isOfflineError } from './isOfflineError'
import { withPatience } from './patience'
import type { ServiceResult } from './serviceResult'

const AGAIN_MS = 5000
/** A phone that has changed its mast waits on a dead connection, while a new one would work. */
const ANSWER_MS = 15_000

/** Sends what people's lives may hang on until the backend has answered. `onSilence` hears of each try that got no answer. */
export async function sendUntilHeard<T>(
  send: (signal: AbortSignal) => Promise<ServiceResult<T>>,
  onSilence?: () => void,
): Promise<ServiceResult<T>> {
  const connection = new AbortController()
  const answer = await withPatience(send(connection.signal), ANSWER_MS)
  if (answer && (answer.success || !isOfflineError(answer.message))) return answer
  connection.abort()
  onSilence?.()
  await new Promise((resolve) => setTimeout(resolve, AGAIN_MS))
  return sendUntilHeard(send, onSilence)
}
