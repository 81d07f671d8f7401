import { dateLocaleFor } from './translations'

const DAY_ALONE = /^\d{4}-\d{2}-\d{2}$/

/** A date as people write it; "—" without one. A day without a time is the same day everywhere. */
export function formatShortDate(value: string | Date | null | undefined, language: string): string {
  if (!value) return '—'
  // Browsers take a day alone for midnight in Greenwich. To name that time zone here would take them many times as long.
  const isDay = typeof value === 'string' && DAY_ALONE.test(value)
  return new Date(isDay ? `${value}T00:00` : value).toLocaleDateString(dateLocaleFor(language))
}
