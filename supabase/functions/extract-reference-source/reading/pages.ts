import type { Line } from './lines.ts'
import { continues, gatherParagraphs, type Paragraph } from './paragraphs.ts'
import { areAlike, readLines, type ReadLine } from './readLine.ts'
import { gatherRows } from './rows.ts'

// A sentence or a table can begin on one page and end on the next, with the foot of one and the head of the other between.

export interface Page {
  lines: ReadLine[]
  paragraphs: Paragraph[]
}

const SENTENCE_ENDS = /[.!?؟;؛:][»”")\]]*$/

const withoutNumbers = (text: string) => text.replace(/\p{Nd}+/gu, '0')

/** Whether a line belongs to the paper, such as its number: it stands in the same place on the page beside it. */
const isOfPaper = (line: ReadLine, { lines }: Page) =>
  lines.some(
    ({ height, text }) =>
      Math.abs(height - line.height) < 1 && withoutNumbers(text) === withoutNumbers(line.text),
  )

const lastOf = (page: Page, next: Page) => page.paragraphs.findLast(({ last }) => !isOfPaper(last, next))

/** Reads a page after the one before it, whose last table may go on. */
export function openPage(letters: Line[], before?: Page): Page {
  const lines = gatherRows(readLines(letters))
  if (!before) return { lines, paragraphs: gatherParagraphs(lines) }
  const names = lastOf(before, { lines, paragraphs: [] })?.names
  return { lines, paragraphs: gatherParagraphs(lines, (line) => isOfPaper(line, before), names) }
}

/** The paragraph that a page breaks off, and the one with its other half. */
function findBroken(page?: Page, next?: Page): { begun?: Paragraph; rest?: Paragraph } {
  if (!page || !next) return {}
  const begun = lastOf(page, next)
  const rest = next.paragraphs.find(({ first }) => !isOfPaper(first, page))
  const isBroken =
    begun &&
    rest &&
    !SENTENCE_ENDS.test(begun.text) &&
    areAlike(begun.last, rest.first) &&
    begun.last.isRightToLeft === rest.first.isRightToLeft &&
    continues(begun.last, rest.first, begun.edge)
  return isBroken ? { begun, rest } : {}
}

/** The text of a page, a line for each paragraph and for each row of a table. What goes on on the next page is ended. */
export function writePage(page: Page, before?: Page, next?: Page): string {
  const told = findBroken(before, page).rest
  const { begun, rest } = findBroken(page, next)
  return page.paragraphs
    .flatMap((paragraph) => [
      paragraph === told ? '' : paragraph.text,
      ...(paragraph === begun ? [` ${rest!.text}`] : []),
      '\n',
    ])
    .join('')
}
