import { now } from '@/core/clock'
import { dateLocaleFor } from '@/core/translations'

const MINUTE = 60
const DAY = 24 * 60 * MINUTE

/** Longest first, in seconds: the first that fits into the distance names it. */
const RELATIVE_TIME_UNITS = [
  ['year', 365 * DAY],
  ['month', 30 * DAY],
  ['week', 7 * DAY],
  ['day', DAY],
  ['hour', 60 * MINUTE],
  ['minute', MINUTE],
] as const

/** The time of day of a date-time, as the interface language writes it. */
export const formatTime = (value: string, language: string) =>
  new Date(value).toLocaleTimeString(dateLocaleFor(language))

/** How long ago, or how far ahead, a date-time lies: "yesterday", "in 2 hours". */
export function formatRelativeTime(value: string, language: string) {
  const seconds = (new Date(value).getTime() - now()) / 1000
  const [unit, length] = RELATIVE_TIME_UNITS.find(([, size]) => size <= Math.abs(seconds)) ?? ['second', 1]
  const formatter = new Intl.RelativeTimeFormat(dateLocaleFor(language), { numeric: 'auto' })
  return formatter.format(Math.round(seconds / length), unit)
}
