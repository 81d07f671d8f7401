import i18next from 'i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'

/** Where the codes that a model proposes have their names. */
const NAMES: Record<string, [namespace: string, group: string]> = {
  permitType: ['permits', 'type'],
  classification: ['hse', 'class'],
  observationType: ['hseRegisters', 'observations.types'],
  category: ['hseRegisters', 'observations.categories'],
  severity: ['hseRegisters', 'severity'],
}

/** What a person reads of a field that a model has filled in. */
export function describeField(name: string, value: unknown): string {
  const text = typeof value === 'object' ? JSON.stringify(value) : String(value)
  if (/^\d{4}-\d{2}-\d{2}$/.test(text)) return formatShortDate(text, i18next.language)
  const names = NAMES[name]
  return names ? codeText(...names, text) : text
}
