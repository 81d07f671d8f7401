/** How browsers and phones word a request that got no answer. */
const WITHOUT_ANSWER =
  /failed to fetch|networkerror|network request failed|load failed|fetch failed|err_internet|timeout/i

/** Whether a request failed because there was no network. The same request may then be sent again. */
export const isOfflineError = (message = '') => !navigator.onLine || WITHOUT_ANSWER.test(message)
