import { dateLocaleFor } from './translations'

/** A number as people write it, in the same digits in every language; "—" without one. */
export const formatNumber = (value: number | null | undefined, language: string, digits = 2) =>
  value === null || value === undefined
    ? '—'
    : value.toLocaleString(`${dateLocaleFor(language)}-u-nu-latn`, { maximumFractionDigits: digits })
