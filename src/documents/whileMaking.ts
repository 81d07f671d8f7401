import { isChunkLoadError } from '@/core/PageErrorBoundary'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'

/** Browsers name the piece of code that they could not fetch, which tells its reader nothing. */
function reasonOf(failure: unknown) {
  if (isChunkLoadError(failure)) return 'Network request failed.'
  return failure instanceof Error ? failure.message : ''
}

/** Makes a document, whose code is fetched for it, and answers why there is none where it fails. */
export async function whileMaking<T>(work: () => Promise<T>): Promise<ServiceResult<T>> {
  try {
    return ok(await work())
  } catch (reason) {
    return fail(reasonOf(reason))
  }
}
