const UNREACHED =
  /failed to fetch|networkerror|network request failed|load failed|fetch failed|err_internet|timeout/i

/** Whether something failed only because nobody answered, so that it is worth another try. */
export const isOfflineError = (message = '') => !navigator.onLine || UNREACHED.test(message)
