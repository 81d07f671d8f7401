import type { Shift } from '@/registers/fieldRecords'

/** The shift in which somebody begins an inspection. */
export function defaultShiftForHour(hour: number): Shift {
  if (hour < 14) return 'MORNING'
  return hour < 22 ? 'EVENING' : 'NIGHT'
}
