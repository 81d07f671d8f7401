/*
 * Writes chosen matches into an assessment, one after the other: a match with a known row is
 * merged into it, any other is added as a new hazard. Values of the entry win over those of the
 * row, and controls of both are kept. Nothing is rolled back here when a call is refused, so
 * earlier matches stay stored. `isTakenOver` runs the same merge without storing, to see whether
 * it would change anything.
 */
import { ok, type ServiceResult } from '@/core/serviceResult'
import { methodStatementRepository } from '../methodStatementRepository'
import { raLibraryRepository } from '../raLibraryRepository'
import { isControl, type RiskAssessment, type RiskAssessmentRow } from '../riskAssessmentRecords'
import type { LibraryEntry, PastMatch } from './matchPastAssessments'

/** All controls of both, each once: the library's own can stand there in either language. */
function joinedControls(
  { controlMeasures, controlSuggestions }: RiskAssessmentRow,
  { controls }: LibraryEntry,
) {
  // The title of the matching suggestion serves as the name to compare, and a control that matches
  // none is its own name.
  const nameOf = (control: string) =>
    controlSuggestions.find((offered) => isControl(offered)(control))?.title ?? control
  const joined = [...controlMeasures, ...controls]
  const names = joined.map(nameOf)
  // The first of equal names stays in its own wording, so the row's controls go before the
  // entry's.
  return joined.filter((_, place) => names.indexOf(names[place]!) === place)
}

function mergedRow(row: RiskAssessmentRow, entry: LibraryEntry) {
  // Ratings fall back to 3, and final ones to the merged initial: with an initial 4 and no final
  // on either side, the final is 4.
  const initialSeverity = entry.initialSeverity ?? row.initialSeverity ?? row.defaultSeverity ?? 3
  const initialLikelihood = entry.initialLikelihood ?? row.initialLikelihood ?? 3
  return {
    initialSeverity,
    initialLikelihood,
    finalSeverity: entry.finalSeverity ?? row.finalSeverity ?? initialSeverity,
    finalLikelihood: entry.finalLikelihood ?? row.finalLikelihood ?? initialLikelihood,
    controlMeasures: joinedControls(row, entry),
  }
}

/** Whether a hazard has all of this already, such as since it was taken over. */
export function isTakenOver(row: RiskAssessmentRow, entry: LibraryEntry) {
  const merged = {
    ...row,
    ...mergedRow(row, entry),
    personsExposed: entry.personsExposed ?? row.personsExposed,
    hazardImpact: entry.impact ?? row.hazardImpact,
  }
  // Spreading `row` first keeps the order of its keys, on which comparing as text depends.
  return JSON.stringify(merged) === JSON.stringify(row)
}

const addTo = ({ id }: RiskAssessment, { stepId, entry }: PastMatch, sourceNote: string) =>
  raLibraryRepository.addRow(id, stepId, {
    hazard: entry.hazardText,
    personsExposed: entry.personsExposed,
    impact: entry.impact,
    is: entry.initialSeverity ?? 3,
    il: entry.initialLikelihood ?? 3,
    fs: entry.finalSeverity ?? entry.initialSeverity ?? 3,
    fl: entry.finalLikelihood ?? entry.initialLikelihood ?? 3,
    controls: entry.controls,
    sourceNote,
  })

/** Stores what was chosen of earlier assessments, up to the first that is refused. */
export async function takeOver(
  assessment: RiskAssessment,
  matches: readonly PastMatch[],
  noteOf: (entry: LibraryEntry) => string,
): Promise<ServiceResult<unknown>> {
  // Two suggestions for one hazard: the second adds to what the first has stored.
  const rows = new Map(assessment.rows.map((row) => [row.id, row]))
  for (const match of matches) {
    const { entry, rowId } = match
    const row = rowId && rows.get(rowId)
    // A row id that the assessment does not hold also leads to a new hazard.
    if (!row) {
      const added = await addTo(assessment, match, noteOf(entry))
      if (!added.success) return added
      continue
    }
    const merged = mergedRow(row, entry)
    const rated = await methodStatementRepository.rateRow(row.id, { ...merged, reason: noteOf(entry) }, row)
    if (!rated.success) return rated
    // Without this, a second match for the row would merge into the old controls and lose those
    // just stored.
    rows.set(row.id, { ...row, ...merged })
    const { personsExposed, impact } = entry
    if (personsExposed || impact) {
      const told = await methodStatementRepository.updateRiskAssessmentRow(row.id, {
        personsExposed,
        hazardImpact: impact,
      })
      if (!told.success) return told
    }
  }
  return ok()
}
