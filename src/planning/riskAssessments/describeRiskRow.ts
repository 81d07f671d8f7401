import type { LanguageCode } from '@/core/translations'
import type { ControlSuggestion } from '../riskAssessmentRecords'
import { personsExposedBy } from './personsExposed'

/** What takes a hazard away comes before what keeps people from it, and both before what they have to wear. */
export const CONTROL_HIERARCHY = [
  'ELIMINATION',
  'SUBSTITUTION',
  'ENGINEERING',
  'ADMINISTRATIVE',
  'PPE',
] as const
export type ControlType = (typeof CONTROL_HIERARCHY)[number]

const CONTROL_TYPE_LABELS: Record<ControlType, Record<LanguageCode, string>> = {
  ELIMINATION: { en: 'Elimination', ar: 'إزالة الخطر' },
  SUBSTITUTION: { en: 'Substitution', ar: 'الاستبدال' },
  ENGINEERING: { en: 'Engineering controls', ar: 'ضوابط هندسية' },
  ADMINISTRATIVE: { en: 'Administrative controls', ar: 'ضوابط إدارية' },
  PPE: { en: 'Personal protective equipment', ar: 'معدات الوقاية الشخصية' },
}

/** The worst that can credibly come of it. */
const SEVERITY_PHRASES: Partial<Record<number, Record<LanguageCode, string>>> = {
  5: { en: 'could be fatal', ar: 'قد يؤدي إلى الوفاة' },
  4: {
    en: 'could cause a major injury or permanent disability',
    ar: 'قد يسبب إصابة جسيمة أو عجزًا دائمًا',
  },
  3: { en: 'could cause a lost-time injury', ar: 'قد يسبب إصابة تؤدي إلى الانقطاع عن العمل' },
  2: {
    en: 'could cause an injury needing medical treatment',
    ar: 'قد يسبب إصابة تستدعي علاجًا طبيًا',
  },
  1: { en: 'could need first aid', ar: 'قد يستدعي إسعافًا أوليًا' },
}

export const controlTypeLabel = (type: ControlType | null | undefined, language: LanguageCode) =>
  type ? CONTROL_TYPE_LABELS[type][language] : ''

export const severityPhrase = (severity: number | null | undefined, language: LanguageCode) =>
  SEVERITY_PHRASES[severity ?? 0]?.[language] ?? ''

interface RiskRowInput {
  lang: LanguageCode
  activityKey?: string | null
  factorKey?: string | null
  hazardDescription?: string | null
  severity?: number | null
  personsExposed?: string | null
  hazardImpact?: string | null
  controlMeasures: readonly string[]
  controlSuggestions: readonly ControlSuggestion[]
}

const isControlType = (type: unknown): type is ControlType =>
  CONTROL_HIERARCHY.some((known) => known === type)

/** A control's place in the hierarchy, which only the library knows: by its words, in whichever language. */
function typeOf(measure: string, { lang, controlSuggestions }: RiskRowInput) {
  const shown = ({ title, titleAr }: ControlSuggestion) => (lang === 'ar' && titleAr) || title
  const type = controlSuggestions.find(
    (suggestion) =>
      shown(suggestion) === measure || suggestion.title === measure || suggestion.titleAr === measure,
  )?.type
  return isControlType(type) ? type : null
}

function impactOf({ lang, hazardImpact, hazardDescription, severity }: RiskRowInput) {
  const stored = hazardImpact?.trim()
  if (stored) return stored
  const description = (hazardDescription ?? '').trim().replace(/[.。]\s*$/, '')
  return [description, severityPhrase(severity, lang)].filter(Boolean).join(lang === 'ar' ? '، و' : '; ')
}

/**
 * What a reader needs to know of a hazard: what nobody wrote down is said from the library's words, and its controls
 * stand by the hierarchy, with those at the end that the library does not know.
 */
export function describeRiskRow(row: RiskRowInput) {
  const { lang, controlMeasures, factorKey, activityKey, personsExposed } = row
  const groups = [...CONTROL_HIERARCHY, null]
    .map((type) => ({ type, measures: controlMeasures.filter((measure) => typeOf(measure, row) === type) }))
    .filter(({ measures }) => measures.length > 0)
  const controlTypes = groups.flatMap(({ type }) => type ?? [])
  return {
    personsExposed: personsExposed?.trim() || personsExposedBy([factorKey, activityKey], lang),
    impact: impactOf(row),
    controlsGrouped: groups.map(({ type, measures }) => {
      const joined = measures.join(lang === 'ar' ? '؛ ' : '; ')
      return type ? `${controlTypeLabel(type, lang)}: ${joined}` : joined
    }),
    controlsOrdered: groups.flatMap(({ measures }) => measures),
    controlTypes,
    controlType: controlTypes[0] ?? null,
  }
}
