import { finder } from '@/core/finding'
import type { CountrySource } from '../referenceLibraryService'

/** Chooses the sources that belong to no country. */
export const INTERNATIONAL = 'INTL'

/** The sources of a country whose name or authority, in either language, holds what is searched for. */
export function filterSources(sources: CountrySource[], country: string, search: string): CountrySource[] {
  const wanted = country === INTERNATIONAL ? null : country
  const isFound = finder(search)
  return sources.filter(
    ({ countryCode, sourceName, authority, authorityAr }) =>
      (!country || countryCode === wanted) && isFound([sourceName, authority, authorityAr]),
  )
}
