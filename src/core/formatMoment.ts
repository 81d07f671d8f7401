import { dateLocaleFor } from './translations'

/** A date with its time, as people write them; "—" without one. A line may end between the two, but within neither. */
export const formatMoment = (
  at: string | null | undefined,
  language: string,
  dateStyle: 'short' | 'medium' = 'medium',
) =>
  at
    ? new Date(at)
        .toLocaleString(dateLocaleFor(language), { dateStyle, timeStyle: 'short' })
        .replace(/([^,،])\s/g, '$1\u00a0')
    : '—'
