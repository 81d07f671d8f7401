/**
 * Sorts the local hour into one of four periods.
 */
export type GreetingPeriod = 'morning' | 'afternoon' | 'evening' | 'night'

export function getGreetingPeriod(time = new Date()): GreetingPeriod {
  const hour = time.getHours()
  // Night runs across midnight and needs both ends: 4 and 21 are night. With those gone, the
  // checks below need only an upper limit, so 12 to 16 is afternoon and 17 to 20 evening.
  if (hour < 5 || hour >= 21) return 'night'
  if (hour < 12) return 'morning'
  return hour < 17 ? 'afternoon' : 'evening'
}
