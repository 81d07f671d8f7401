import { textIn } from '@/core/translations'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'

/** One work step with what can harm people in it. */
export interface HazardStep {
  key: string
  number: number | null
  description: string
  rows: RiskAssessmentRow[]
}

const keyOf = ({ stepId, workStepRef, associatedTask }: RiskAssessmentRow) =>
  stepId ?? JSON.stringify([workStepRef, associatedTask])

const numberOf = ({ stepSequenceNo, workStepRef }: RiskAssessmentRow) =>
  stepSequenceNo ?? (Number.parseInt(workStepRef ?? '', 10) || null)

export function inSteps(rows: readonly RiskAssessmentRow[]): HazardStep[] {
  const steps = new Map<string, HazardStep>()
  for (const row of rows) {
    const key = keyOf(row)
    const step = steps.get(key)
    if (step) step.rows.push(row)
    else steps.set(key, { key, number: numberOf(row), description: row.associatedTask ?? '', rows: [row] })
  }
  return [...steps.values()]
}

/** Stands where the library knows nothing of a step: it names no hazard. */
export const isPlaceholder = ({ applicability, hazardCode, aiNotInLibrary }: RiskAssessmentRow) =>
  applicability === 'REQUIRES_FIELD_VERIFICATION' && !hazardCode && !aiNotInLibrary

/** The hazards of which nobody has said whether they are there. */
export const toConfirm = ({ rows }: Pick<RiskAssessment, 'rows'>) =>
  rows.filter(({ applicability }) => applicability === 'TO_CONFIRM')

/** What the matrix counts: hazards that are there, or may be. */
export const isRated = ({ applicability }: RiskAssessmentRow) =>
  applicability !== 'NOT_APPLICABLE' && applicability !== 'REQUIRES_FIELD_VERIFICATION'

export const hazardName = (row: RiskAssessmentRow, language: string) =>
  textIn(language, row.hazardIdentification, row.hazardTitleAr)

/** Whether the reader may change it now. */
export const isOpenToEdit = ({ status, isStale, canEdit }: RiskAssessment) =>
  status === 'DRAFT' && !isStale && canEdit
