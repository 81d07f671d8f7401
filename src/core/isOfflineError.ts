/** How browsers and phones word a request that got no answer. */
const WITHOUT_ANSWER =
  /failed to fetch|networkerror|network request failed|load failed|fetch failed|err_internet|timeout/i

/** Whether something failed for want of a network, and so may be tried again as it is. */
export const isOfflineError = (message = '') => !navigator.onLine || WITHOUT_ANSWER.test(message)
