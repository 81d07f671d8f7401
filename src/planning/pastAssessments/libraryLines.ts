import { cellText, type SheetRow } from '@/documents/readWorkbook'
import type { DetectedColumns, LibraryRole } from './libraryColumns'
import type { LibraryEntry } from './matchPastAssessments'

/** A hazard as a file tells of it. */
export type LibraryLine = Omit<LibraryEntry, 'id' | 'sourceId' | 'sourceTitle'>

/** A whole number from 1 to 5; whatever else stands there is no rating. */
function libraryRating(text: string) {
  const rating = Number(text)
  return [1, 2, 3, 4, 5].includes(rating) ? rating : null
}

/** How items are numbered: "1-", "2.", "3 )". A number goes on behind it in "1.1 m", and behind the blank in "10 - 15 m". */
const MARKER = String.raw`(?!\d+\s+-\s+\d)\d{1,2}\s*[-.)](?!\d)`
const FIRST_MARKER = new RegExp(String.raw`^\s*(?:${MARKER}|-(?!\d))\s*`)
const LATER_MARKER = new RegExp(String.raw`\s(?=(?!\d+\s+-\s+\d)(\d{1,2})\s*([-.)])\s)`, 'g')

/**
 * Items that are numbered within one line. In "1- Wait until below 5. Then open 2- Stay away" the text goes on behind the 5,
 * which is not the next number and has not the sign of the first.
 */
function itemsOf(line: string) {
  const [, first, sign] = /^\s*(\d{1,2})\s*([-.)])/.exec(line) ?? []
  let last = Number(first ?? 0)
  const items = line.replace(LATER_MARKER, (blank, number, itsSign) => {
    if (itsSign !== sign && Number(number) !== last + 1) return blank
    last = Number(number)
    return '\n'
  })
  return items.split('\n')
}

const splitControls = (text: string) =>
  text
    .split(/\r?\n|[؛;•]/)
    .flatMap(itemsOf)
    .map((item) => item.replace(FIRST_MARKER, '').trim())
    .filter((item) => item.length > 1)

/** The hazards below the head. A step is written once for all of its hazards. */
export function parseLibraryRows(
  rows: readonly SheetRow[],
  { headerRow, columns }: DetectedColumns,
): LibraryLine[] {
  let stepText = ''
  return rows.slice(headerRow + 1).flatMap((row) => {
    const read = (role: LibraryRole) => {
      const column = columns[role]
      return column === undefined ? '' : cellText(row[column])
    }
    stepText = read('step') || stepText
    const ratings = {
      initialSeverity: libraryRating(read('is')),
      initialLikelihood: libraryRating(read('il')),
      finalSeverity: libraryRating(read('fs')),
      finalLikelihood: libraryRating(read('fl')),
    }
    const hazardText = read('hazard')
    const isAssessed = read('controls') || Object.values(ratings).some(Boolean)
    if (!hazardText || !isAssessed) return []
    return {
      stepText,
      hazardText,
      personsExposed: read('persons') || null,
      impact: read('impact') || null,
      ...ratings,
      controls: splitControls(read('controls')),
    }
  })
}
