import { byName } from '@/ui/optionsOf'
import type { SelectOption } from '@/ui/SelectField'
import type { CountryProfile } from '../referenceLibraryService'

/** A country's name as the platform knows it; a code that it does not know stays a code. */
export function countryName(code: string, language: string): string {
  try {
    return new Intl.DisplayNames(language, { type: 'region' }).of(code) ?? code
  } catch {
    return code
  }
}

export const countryOptions = (countries: CountryProfile[], language: string): SelectOption[] =>
  byName(
    countries.map(({ countryCode }) => ({ value: countryCode, label: countryName(countryCode, language) })),
  )
