import { dateLocaleFor } from '@/core/translations'

/** A date with its time, short; "—" without one. */
export const formatMoment = (at: string | null | undefined, language: string) =>
  at ? new Date(at).toLocaleString(dateLocaleFor(language), { dateStyle: 'short', timeStyle: 'short' }) : '—'
