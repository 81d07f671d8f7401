import { accountHere } from './authService'
import { backendService, nothing } from './backendService'
import { fail, type ServiceResult, UNANSWERED } from './serviceResult'
import { shrinkPicture } from './shrinkPicture'

const backend = backendService({ unavailable: 'Service unavailable.' })

const MOST_BYTES = 10 * 1024 * 1024
const LONGEST_SIDE = 4000
const PATH_IS_TAKEN = '409'
/** The storage has too much to do, or broke down over it: it has not refused the file. */
const NOT_NOW = /^(429|500)$/
/** As the backend says it, once all of the file has been sent. */
const TOO_LARGE = 'The object exceeded the maximum allowed size'

/** A phone's photo can be larger than the backend takes, or of the phone's own kind. */
async function fitting(file: Blob) {
  const isPhoto = file.type.startsWith('image/')
  const isTaken = file.size <= MOST_BYTES && /png|jpeg|webp/.test(file.type)
  return isPhoto && !isTaken ? ((await shrinkPicture(file, LONGEST_SIDE)) ?? file) : file
}

/**
 * Stores a record's file under a path that no other file has, then has the backend record it. When the path is taken,
 * an earlier attempt had arrived though its answer had not.
 */
export async function storeEvidenceFile<T>(
  path: string,
  file: Blob,
  record: () => Promise<ServiceResult<T>>,
): Promise<ServiceResult<T>> {
  const account = accountHere()
  const sent = await fitting(file)
  if (sent.size > MOST_BYTES) return fail(TOO_LARGE)
  const stored = await backend.ask(
    ({ storage }) => storage.from('task-evidence').upload(path, sent, { contentType: sent.type }),
    { gives: nothing },
  )
  if (!stored.success && stored.code !== PATH_IS_TAKEN)
    return NOT_NOW.test(stored.code ?? '') ? fail(stored.message, UNANSWERED) : stored
  // Whoever has signed in meanwhile did not send it.
  return accountHere() === account ? record() : fail('No authenticated session.', UNANSWERED)
}
