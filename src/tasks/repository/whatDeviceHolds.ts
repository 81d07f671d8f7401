import { withPatience } from '@/core/patience'

/** A store that has not answered by then is blocked, and may never do so. */
const PATIENCE_MS = 1000

/**
 * What this device adds to what the server has answered. A store that is full, closed or blocked adds nothing, and hides
 * nothing.
 */
export const whatDeviceHolds = async <Item>(read: Promise<Item[]>) =>
  (await withPatience(
    read.catch(() => []),
    PATIENCE_MS,
  )) ?? []
