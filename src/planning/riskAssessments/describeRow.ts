import { type LanguageCode, textIn } from '@/core/translations'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { describeRiskRow } from './describeRiskRow'
import { isControl } from './ratings'

/** A stored hazard as its reader needs it. Controls of the library are in their language, in whichever they were chosen. */
export function describeRow(row: RiskAssessmentRow, lang: LanguageCode) {
  const { controlSuggestions, controlMeasures, initialSeverity, defaultSeverity } = row
  const shown = (measure: string) => {
    const control = controlSuggestions.find((offered) => isControl(offered)(measure))
    return control ? textIn(lang, control.title, control.titleAr) : measure
  }
  return describeRiskRow({
    ...row,
    lang,
    hazardDescription: textIn(lang, row.hazardClassification, row.hazardDescriptionAr),
    severity: initialSeverity ?? defaultSeverity,
    controlMeasures: controlMeasures.map(shown),
  })
}
