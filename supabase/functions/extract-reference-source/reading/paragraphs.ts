import type { Line } from './lines.ts'
import { isBelow, readLines, type ReadLine } from './readLine.ts'
import { areSideBySide, gatherRows, isRow } from './rows.ts'

/** Begins an entry of a list or an article, which never continues the line before. Some bullets have no name. */
const MARKER =
  /^(\(?[\p{Nd}\p{L}]{1,3}\s?[.)-]\s|[-–•●▪◦*\p{Co}]\s|(المادة|مادة|الباب|الفصل|Article|Section|Clause|Chapter)\s)/u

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

/** Whether a line was broken only because the next word did not fit on the paper any more. */
function continues(line: ReadLine, next: ReadLine, edge: number): boolean {
  const isWide = line.end - line.start > line.size * NARROWEST
  const word = next.isRightToLeft ? next.words.right : next.words.left
  return isWide && !MARKER.test(next.text) && edge - endOf(line) < word + BLANK * line.size
}

/** The text of a page in reading order, a line for each paragraph and for each row of a table. */
export function readParagraphs(page: Line[]): string {
  const lines = gatherRows(readLines(page))
  return gatherBlocks(lines)
    .flatMap((block) => {
      const edge = findEdge(block, lines)
      return block.map((line, place) => {
        const next = block[place + 1]
        return line.text + (next && continues(line, next, edge) ? ' ' : '\n')
      })
    })
    .join('')
}
