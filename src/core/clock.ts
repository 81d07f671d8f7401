const MINUTE = 60_000

/** How far this device's clock is ahead of the backend's. Phones can be days off. */
let ahead = 0

/** Reads the backend's time from an answer. A difference as small as the network's delay is ignored. */
export function setClockBy({ headers }: Response) {
  const told = Date.parse(headers.get('date') ?? '')
  if (Number.isNaN(told)) return
  const difference = Date.now() - told
  ahead = Math.abs(difference) < MINUTE ? 0 : difference
}

/** The time by the backend's clock, in milliseconds since 1970. */
export const now = () => Date.now() - ahead
