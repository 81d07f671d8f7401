import { dateLocaleFor } from './translations'

const DAY_ALONE = /^\d{4}-\d{2}-\d{2}$/

/** A date as people write it; "—" without one. A day without a time is the same day everywhere. */
export function formatShortDate(value: string | Date | null | undefined, language: string): string {
  if (!value) return '—'
  // Browsers format a long table much faster without options.
  const options = typeof value === 'string' && DAY_ALONE.test(value) ? { timeZone: 'UTC' } : undefined
  return new Date(value).toLocaleDateString(dateLocaleFor(language), options)
}
