/** What somebody typed as an evacuation time, in whole seconds: "4:05" or "245". Null when it is empty or unclear. */
export function parseEvacuation(text: string): number | null {
  const [, minutes, seconds] = /^(?:(\d+):)?(\d+)$/.exec(text.trim()) ?? []
  if (seconds === undefined) return null
  if (minutes === undefined) return Number(seconds)
  return /^[0-5]?\d$/.test(seconds) ? Number(minutes) * 60 + Number(seconds) : null
}

/** Minutes and seconds, however long it took. */
export const formatEvacuationTime = (seconds: number | null) =>
  seconds === null ? '—' : `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
