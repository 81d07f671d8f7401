const ONLINE_MS = 5000
/** Then only a backend on this very machine can answer, and that one is quick. */
const OFFLINE_MS = 500

/** Waits for work that needs the network, yet not for ever: on a site, requests can hang without an answer. */
export const withPatience = (work: Promise<unknown>) =>
  Promise.race([
    work,
    new Promise((resolve) => setTimeout(resolve, navigator.onLine ? ONLINE_MS : OFFLINE_MS)),
  ])
