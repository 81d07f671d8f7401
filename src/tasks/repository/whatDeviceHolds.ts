/** A store that has not answered by then is blocked, and may never do so. */
const PATIENCE_MS = 1000

/**
 * What this device adds to what the server has answered. A store that is full, closed or blocked adds nothing, and hides
 * nothing.
 */
export const whatDeviceHolds = <Item>(read: Promise<Item[]>) =>
  Promise.race([read.catch(() => []), new Promise<Item[]>((resolve) => setTimeout(resolve, PATIENCE_MS, []))])
