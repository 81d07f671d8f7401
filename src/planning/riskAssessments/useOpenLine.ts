import { useTranslation } from 'react-i18next'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { isArabic } from '@/core/translations'
import { useTyped } from '@/core/useTyped'
import { methodStatementRepository } from '../methodStatementRepository'
import { isControl, type RiskAssessment, type RiskAssessmentRow } from '../riskAssessmentRecords'
import { controlsIn, describeRow } from './describeRow'
import { storedRating } from './ratings'

interface LineTexts {
  persons: string
  impact: string
  /** One in each line. */
  controls: string
}

/** A line as somebody has changed it, with what it said when they opened it. */
interface ChangedLine extends LineTexts {
  rowId: string
  opened: LineTexts
  measures: string[]
}

/** Controls of the library keep the name by which they are stored, in whichever language they are read. */
const controlsOf = ({ controls, measures }: ChangedLine, { controlSuggestions }: RiskAssessmentRow) =>
  controls
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .map((line) => {
      const names = controlSuggestions.find((control) => isControl(control)(line))
      return measures.find((measure) => measure === line || (names && isControl(names)(measure))) ?? line
    })

/** The one line of the document that is being corrected. What is typed there outlives a reload. */
export function useOpenLine({ id, rows }: RiskAssessment, isEditable: boolean) {
  const { i18n } = useTranslation()
  const [typed, change] = useTyped<ChangedLine>(`risk line ${id}`)
  const row = isEditable ? rows.find((known) => known.id === typed?.rowId) : undefined

  async function save(): Promise<ServiceResult<unknown>> {
    if (!row || !typed) return ok()
    const { opened, persons, impact, measures: known } = typed
    // Texts that were only proposed are kept as they were read.
    const saved = await methodStatementRepository.updateRiskAssessmentRow(row.id, {
      ...((persons !== opened.persons || !row.personsExposed) && { personsExposed: persons.trim() }),
      ...((impact !== opened.impact || !row.hazardImpact) && { hazardImpact: impact.trim() }),
    })
    if (!saved.success) return saved
    const { measures: _, ...rating } = storedRating(row)
    return methodStatementRepository.rateRow(
      row.id,
      { ...rating, controlMeasures: controlsOf(typed, row) },
      { ...row, controlMeasures: known },
    )
  }

  return {
    rowId: row?.id,
    texts: typed,
    write: (texts: Partial<LineTexts>) => change((before) => before && { ...before, ...texts }),
    open: (next: RiskAssessmentRow) =>
      change(() => {
        const lang = isArabic(i18n.language) ? 'ar' : 'en'
        const { personsExposed, impact } = describeRow(next, lang)
        const opened = { persons: personsExposed, impact, controls: controlsIn(next, lang).join('\n') }
        return { ...opened, opened, rowId: next.id, measures: next.controlMeasures }
      }),
    close: () => change(() => null),
    save,
  }
}

export type OpenLine = ReturnType<typeof useOpenLine>
