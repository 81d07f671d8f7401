import { dateLocaleFor } from './translations'

/** A date with its time, as people write them; "—" without one. */
export const formatMoment = (
  at: string | null | undefined,
  language: string,
  dateStyle: 'short' | 'medium' = 'medium',
) => (at ? new Date(at).toLocaleString(dateLocaleFor(language), { dateStyle, timeStyle: 'short' }) : '—')
