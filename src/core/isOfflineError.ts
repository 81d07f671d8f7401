/** How browsers and phones word a request that got no answer. */
const PHRASES =
  /failed to fetch|networkerror|network request failed|load failed|fetch failed|err_internet|timeout/i

/** What a request ends with to which no answer begins. */
export const WITHOUT_ANSWER = 'Network request failed.'

/** Whether the browser says so; a request that failed does not count. Outside a browser nobody knows. */
export const isOffline = () => globalThis.navigator?.onLine === false

/** Whether a request failed because there was no network. The same request may then be sent again. */
export const isOfflineError = (message = '') => isOffline() || PHRASES.test(message)
