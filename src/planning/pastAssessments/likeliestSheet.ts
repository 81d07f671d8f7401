import type { ReadSheet } from '@/documents/readWorkbook'
import { detectLibraryColumns } from './libraryColumns'
import { parseLibraryRows } from './libraryLines'

/** How much a sheet reads like an assessment: by the hazards below its head, which has to name the steps. */
function countHazards({ rows }: ReadSheet) {
  const detected = detectLibraryColumns(rows)
  if (!detected) return -1
  return detected.columns.step === undefined ? 0 : parseLibraryRows(rows, detected).length
}

/** The sheet that holds the assessment: others may be a cover, guidelines or notes. */
export function likeliestSheet(sheets: readonly ReadSheet[]) {
  const counts = sheets.map(countHazards)
  return sheets[counts.indexOf(Math.max(...counts))]
}
