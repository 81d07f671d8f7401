import { codeText } from '@/core/codeText'
import type { SelectOption } from '@/ui/SelectField'
import type { ReferenceRecord } from './records'

/** A reference's country in words. One that holds for no country in particular is international. */
export const countryText = ({ countryCode }: Pick<ReferenceRecord, 'countryCode'>) =>
  codeText('references', 'country', countryCode || 'INTL')

export const versionText = ({ version }: Pick<ReferenceRecord, 'version'>) =>
  version ? codeText('references', 'versionValue', version) : '—'

/** The codes of one of the library's lists in words; `none` is what choosing none of them is called. */
export function codeOptions(group: string, codes: readonly string[], none?: string): SelectOption[] {
  const options = codes.map((code) => ({ value: code, label: codeText('references', group, code) }))
  return none === undefined ? options : [{ value: '', label: none }, ...options]
}
