import { isOffline } from './isOfflineError'

const ONLINE_MS = 5000
/** Without a network only a backend on this machine can answer, and it answers quickly. */
const OFFLINE_MS = 500

/** Waits for work that needs the network, yet not for ever: on a site, requests can hang without an answer. */
export const withPatience = <T>(
  work: Promise<T>,
  patience = isOffline() ? OFFLINE_MS : ONLINE_MS,
): Promise<T | undefined> =>
  Promise.race([work, new Promise<undefined>((resolve) => setTimeout(resolve, patience))])
