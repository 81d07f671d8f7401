import { useTranslation } from 'react-i18next'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { isArabic } from '@/core/translations'
import { useTyped } from '@/core/useTyped'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import { controlsIn, describeRow } from './describeRow'
import { storedRating } from './ratings'

interface LineTexts {
  persons: string
  impact: string
  /** One in each line. */
  controls: string
}

/** The one line of the document that is being corrected. What is typed there outlives a reload. */
export function useOpenLine({ id, rows }: RiskAssessment, isEditable: boolean) {
  const { i18n } = useTranslation()
  const [typed, change] = useTyped<LineTexts & { rowId: string }>(`risk line ${id}`)
  const row = isEditable ? rows.find((known) => known.id === typed?.rowId) : undefined

  async function save(): Promise<ServiceResult<unknown>> {
    if (!row || !typed) return ok()
    const saved = await methodStatementRepository.updateRiskAssessmentRow(row.id, {
      personsExposed: typed.persons.trim(),
      hazardImpact: typed.impact.trim(),
    })
    if (!saved.success) return saved
    const { measures: _, ...rating } = storedRating(row)
    return methodStatementRepository.rateRow(row.id, {
      ...rating,
      controlMeasures: typed.controls
        .split('\n')
        .map((control) => control.trim())
        .filter(Boolean),
    })
  }

  return {
    rowId: row?.id,
    texts: typed,
    write: (texts: Partial<LineTexts>) => change((before) => before && { ...before, ...texts }),
    open: (next: RiskAssessmentRow) =>
      change(() => {
        const lang = isArabic(i18n.language) ? 'ar' : 'en'
        const { personsExposed, impact } = describeRow(next, lang)
        return {
          rowId: next.id,
          persons: personsExposed,
          impact,
          controls: controlsIn(next, lang).join('\n'),
        }
      }),
    close: () => change(() => null),
    save,
  }
}

export type OpenLine = ReturnType<typeof useOpenLine>
