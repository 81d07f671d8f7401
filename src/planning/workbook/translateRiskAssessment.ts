import { pretranslateTexts } from '@/core/pretranslateTexts'
import type { LanguageCode } from '@/core/translations'
import type { RiskAssessment } from '../riskAssessmentRecords'
import { controlsIn } from '../riskAssessments/describeRow'

type Translate = (text: string) => string

/** What people wrote, in other words. What the library wrote is there in both languages. */
function inOtherWords(assessment: RiskAssessment, lang: LanguageCode, translate: Translate): RiskAssessment {
  const of = (text: string | null) => text && translate(text)
  return {
    ...assessment,
    methodStatementTitle: translate(assessment.methodStatementTitle),
    contractor: of(assessment.contractor),
    workArea: of(assessment.workArea),
    project: of(assessment.project),
    rows: assessment.rows.map((row) => ({
      ...row,
      associatedTask: of(row.associatedTask),
      personsExposed: of(row.personsExposed),
      hazardClassification: of(row.hazardClassification),
      hazardImpact: of(row.hazardImpact),
      ratingNote: of(row.ratingNote),
      controlType: of(row.controlType),
      controlMeasures: controlsIn(row, lang).map(translate),
      hazardIdentification:
        lang === 'ar' && row.hazardTitleAr ? row.hazardIdentification : translate(row.hazardIdentification),
    })),
  }
}

/** A copy in one language, as far as it can be translated, and whether any of it was. */
export async function translateRiskAssessment(assessment: RiskAssessment, lang: LanguageCode) {
  const written = new Set<string>()
  inOtherWords(assessment, lang, (text) => {
    written.add(text)
    return text
  })
  const translate = await pretranslateTexts([...written], lang)
  return {
    translated: inOtherWords(assessment, lang, translate),
    isTranslated: [...written].some((text) => translate(text) !== text),
  }
}
