/** Layers of the backend may put their own name before the sentence: "SAVE_PERMIT FAILED: PERMIT NOT FOUND". */
const BACKEND_FAILURE_PREFIX = /^.*FAILED:\s*/

export const withoutFailurePrefix = (text: string) => text.replace(BACKEND_FAILURE_PREFIX, '').trim()
