import { type LanguageCode, textIn } from '@/core/translations'
import { isControl, type RiskAssessmentRow } from '../riskAssessmentRecords'
import { describeRiskRow } from './describeRiskRow'

/** What is done against a hazard. Controls of the library are in the reader's language, in whichever they were chosen. */
export const controlsIn = ({ controlMeasures, controlSuggestions }: RiskAssessmentRow, lang: LanguageCode) =>
  controlMeasures.map((measure) => {
    const control = controlSuggestions.find((offered) => isControl(offered)(measure))
    return control ? textIn(lang, control.title, control.titleAr) : measure
  })

/** A stored hazard as its reader needs it. */
export function describeRow(row: RiskAssessmentRow, lang: LanguageCode) {
  return describeRiskRow({
    ...row,
    lang,
    hazardDescription: textIn(lang, row.hazardClassification, row.hazardDescriptionAr),
    severity: row.initialSeverity ?? row.defaultSeverity,
    controlMeasures: controlsIn(row, lang),
  })
}
