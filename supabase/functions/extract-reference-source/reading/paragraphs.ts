import type { Line } from './lines.ts'
import { countLetters, inReadingOrder } from './readingOrder.ts'

interface ReadLine extends Line {
  text: string
  isRightToLeft: boolean
}

/** Begins an entry of a list or an article, which never continues the line before. */
const MARKER =
  /^(\(?[\p{Nd}\p{L}]{1,3}\s?[.)-]\s|[-–•●▪◦*]\s|(المادة|مادة|الباب|الفصل|Article|Section|Clause|Chapter)\s)/u

/** How far apart lines of one paragraph may stand, as a share of their letters' size. */
const WIDEST_SPACING = 2.3
/** Narrower lines are cells of tables, labels and the like, again as a share. */
const NARROWEST = 14
/** How far the lines of a column may be moved in, in points. */
const INDENT = 36

/** Where a line begins and ends, in the direction in which it is read. */
const beginningOf = ({ isRightToLeft, start, end }: ReadLine) => (isRightToLeft ? -end : start)
const endOf = ({ isRightToLeft, start, end }: ReadLine) => (isRightToLeft ? -start : end)

/** Lines of one column begin at about the same place. */
const columnOf = (line: ReadLine) => `${line.isRightToLeft} ${Math.round(beginningOf(line) / INDENT)}`

/** Where the paper of each column ends. */
function findEdges(page: ReadLine[]): Map<string, number> {
  const edges = new Map<string, number>()
  for (const line of page) {
    const column = columnOf(line)
    edges.set(column, Math.max(edges.get(column) ?? -Infinity, endOf(line)))
  }
  return edges
}

/** Whether a line was broken only because the next word did not fit on the paper any more. */
function continues(line: ReadLine, next: ReadLine, edges: Map<string, number>): boolean {
  const spacing = line.height - next.height
  const isNear = spacing > 0 && spacing < line.size * WIDEST_SPACING
  const isWide = line.end - line.start > line.size * NARROWEST
  const isAlike = line.isRightToLeft === next.isRightToLeft && Math.abs(line.size - next.size) < 1
  if (!isNear || !isWide || !isAlike || MARKER.test(next.text)) return false
  const edge = Math.max(edges.get(columnOf(line))!, edges.get(columnOf(next))!)
  const word = next.text.split(' ', 1)[0]!.length
  const letterWidth = (next.end - next.start) / next.text.length
  return edge - endOf(line) < (word + 1) * letterWidth
}

/** A few Latin words do not make an Arabic line an English one, nor the other way round. */
function readLines(page: Line[]): ReadLine[] {
  const all = page.flatMap(({ letters }) => letters).join('')
  const weight = countLetters(all, 'rtl') > countLetters(all, 'ltr') ? 3 : 1 / 3
  let isRightToLeft = weight > 1
  return page.map((line) => {
    const text = line.letters.join('')
    const [arabic, latin] = [countLetters(text, 'rtl'), countLetters(text, 'ltr')]
    // A line of numbers is read like the one before.
    if (arabic + latin > 0) isRightToLeft = arabic * weight > latin
    return { ...line, text: inReadingOrder(line.letters, isRightToLeft), isRightToLeft }
  })
}

/** The text of a page in reading order, a line for each paragraph. */
export function readParagraphs(page: Line[]): string {
  const lines = readLines(page)
  const edges = findEdges(lines)
  return lines
    .map((line, place) => {
      const next = lines[place + 1]
      return line.text + (next && continues(line, next, edges) ? ' ' : '\n')
    })
    .join('')
}
