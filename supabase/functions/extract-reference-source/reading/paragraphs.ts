import { isBelow, type ReadLine } from './readLine.ts'
import { areSideBySide, isRow } from './rows.ts'
import { type Cell, readTable } from './tables.ts'

/** Begins an entry of a list or an article, which never continues the line before. Some bullets have no name. */
const MARKER =
  /^(\(?[\p{Nd}\p{L}]{1,3}\s?[.)-]\s|[-–•●▪◦*\p{Co}]\s|(المادة|مادة|الباب|الفصل|Article|Section|Clause|Chapter)\s)/u

/** Ends a number from the line before, though it looks like an entry's letter. */
const UNIT = /^([cm]?m|ft|in|min|hrs?|[سم]?م|قدم)[.)]/i
const ENDS_WITH_NUMBER = /\p{Nd}$/u

/** Narrower lines are labels and the like, as a share of their letters' size. */
const NARROWEST = 14
/** What a blank takes, again as a share. */
const BLANK = 0.25

/** Where a line ends, in the direction in which it is read. */
const endOf = ({ isRightToLeft, start, end }: ReadLine) => (isRightToLeft ? -start : end)

/** Lines that stand below each other, each in the middle of nothing else. */
function gatherBlocks(lines: ReadLine[]): ReadLine[][] {
  const blocks: ReadLine[][] = []
  for (const line of lines) {
    const above = blocks.at(-1)?.at(-1)
    const continuesBlock =
      above &&
      !isRow(above) &&
      !isRow(line) &&
      above.isRightToLeft === line.isRightToLeft &&
      isBelow(line, above)
    if (continuesBlock) blocks.at(-1)!.push(line)
    else blocks.push([line])
  }
  return blocks
}

/** Where the paper ends for a block: on its edge, or before the column beside it. */
function findEdge(block: ReadLine[], page: ReadLine[]): number {
  const [top, bottom] = [block[0]!.height, block.at(-1)!.height]
  const isColumn = page.some(
    (line) => line.height <= top && line.height >= bottom && block.every((own) => areSideBySide(line, own)),
  )
  const alike = isColumn
    ? block
    : page.filter(({ isRightToLeft }) => isRightToLeft === block[0]!.isRightToLeft)
  return Math.max(...alike.map(endOf))
}

const isNarrow = ({ start, end, size }: ReadLine) => end - start <= size * NARROWEST

const beginsEntry = (next: ReadLine, line: ReadLine) =>
  MARKER.test(next.text) && !(UNIT.test(next.text) && ENDS_WITH_NUMBER.test(line.text))

/** Whether a line was broken only because the next word did not fit on the paper any more. */
export function continues(line: ReadLine, next: ReadLine, edge: number): boolean {
  const word = next.isRightToLeft ? next.words.right : next.words.left
  return !isNarrow(line) && !beginsEntry(next, line) && edge - endOf(line) < word + BLANK * line.size
}

/** What reads as one: a paragraph, or a row of a table. */
export interface Paragraph {
  text: string
  first: ReadLine
  last: ReadLine
  /** Where the paper ends for it. */
  edge: number
  /** What the columns of its table are called. */
  names?: Cell[]
}

function readBlock(block: ReadLine[], page: ReadLine[]): Paragraph[] {
  const edge = findEdge(block, page)
  const paragraphs: Paragraph[] = []
  for (const line of block) {
    const open = paragraphs.at(-1)
    if (open && continues(open.last, line, edge)) {
      open.text += ` ${line.text}`
      open.last = line
    } else paragraphs.push({ text: line.text, first: line, last: line, edge })
  }
  return paragraphs
}

function readRows(rows: ReadLine[], before?: Cell[]): Paragraph[] {
  const { lines, names } = readTable(
    rows.map(({ cells }) => cells),
    before,
  )
  // A row ends where it stands: nothing continues it.
  return rows.map((row, place) => ({ text: lines[place]!, first: row, last: row, edge: Infinity, names }))
}

/**
 * A page's paragraphs and rows in reading order. `isOfPaper` tells lines that belong to no table, however they look, and
 * `names` are those of a table that goes on from the page before.
 */
export function gatherParagraphs(
  lines: ReadLine[],
  isOfPaper: (line: ReadLine) => boolean = () => false,
  names?: Cell[],
): Paragraph[] {
  const parts: { rows: ReadLine[]; isTable: boolean }[] = []
  for (const rows of gatherBlocks(lines)) {
    const isTable = isRow(rows[0]!) && !isOfPaper(rows[0]!)
    if (isTable && parts.at(-1)?.isTable) parts.at(-1)!.rows.push(...rows)
    else parts.push({ rows, isTable })
  }
  // Before it may stand what was left of the row that the page before ended with.
  const begin = parts.find(({ rows, isTable }) => isTable || !(isOfPaper(rows[0]!) || rows.every(isNarrow)))
  return parts.flatMap((part) =>
    part.isTable ? readRows(part.rows, part === begin ? names : undefined) : readBlock(part.rows, lines),
  )
}
