/*
 * Gathers what matching needs of each step: the rows of an assessment are grouped by step and
 * joined with the work step of the same id in the method statement. A step without such a work
 * step still counts, with an empty context and the keys of its rows.
 */
import type { MethodStatement } from '../methodStatementRecords'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { hazardName, inSteps, isPlaceholder } from '../riskAssessments/hazardSteps'
import type { MatchStep } from './matchPastAssessments'

/** The steps of an assessment, with what its method statement says of each besides. */
export function stepsToMatch(
  rows: readonly RiskAssessmentRow[],
  workSteps: MethodStatement['workSteps'],
  language: string,
): MatchStep[] {
  return inSteps(rows.filter(({ stepId }) => stepId)).map(({ key, description, rows: hazards }) => {
    const work = workSteps.find(({ id }) => id === key)
    // Taken from all rows, so a placeholder still gives its keys although it is not offered as a
    // hazard to merge into.
    const sources = hazards.flatMap(({ activityKey, factorKey }) =>
      [activityKey ?? [], factorKey ?? []].flat(),
    )
    return {
      stepId: key,
      description,
      context: [work?.equipment, work?.location, work?.notes].filter(Boolean).join(' '),
      keys: [...new Set([...(work?.activityKeys ?? []), ...(work?.contextFactors ?? []), ...sources])],
      rows: hazards
        .filter((row) => !isPlaceholder(row))
        .map((row) => ({ id: row.id, hazardText: hazardName(row, language) })),
    }
  })
}
