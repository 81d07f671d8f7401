import { accountHere, sessionHere } from './authService'
import { isUnheard } from './isUnheard'
import { withPatience } from './patience'
import type { ServiceResult } from './serviceResult'

const AGAIN_MS = 5000
/** A phone that has changed its mast waits on a dead connection, while a new one would work. */
const ANSWER_MS = 15_000

interface Sender {
  /** While somebody else, or nobody, is signed in, it waits: it would carry their name. */
  author?: string
  /** Hears of each try that got no answer. */
  onSilence?: () => void
}

/** Sends what people's lives may hang on until the backend has answered. */
export async function sendUntilHeard<T>(
  send: (signal: AbortSignal) => Promise<ServiceResult<T>>,
  { author = accountHere(), onSilence }: Sender = {},
): Promise<ServiceResult<T>> {
  const connection = new AbortController()
  const session = sessionHere()
  const answer = accountHere() === author && (await withPatience(send(connection.signal), ANSWER_MS))
  if (answer && !(await isUnheard(answer, session))) return answer
  connection.abort()
  onSilence?.()
  await new Promise((resolve) => setTimeout(resolve, AGAIN_MS))
  return sendUntilHeard(send, { author, onSilence })
}
