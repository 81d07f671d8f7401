import type { Line } from './lines.ts'
import { countLetters, inReadingOrder } from './readingOrder.ts'
import type { Cell } from './tables.ts'

/** A line as it is read. */
export interface ReadLine extends Line {
  text: string
  /** In the order in which they are read. One, unless the line is a table's. */
  cells: Cell[]
  isRightToLeft: boolean
}

/** How far apart lines of one paragraph may stand, as a share of their letters' size. */
const WIDEST_SPACING = 2.3

/** Whether lines have letters of the same size, which a heading and its text have not. */
export const areAlike = (one: ReadLine, other: ReadLine) => Math.abs(one.size - other.size) < 1

/** Whether a line stands right below another. */
export function isBelow(line: ReadLine, above: ReadLine): boolean {
  const spacing = above.height - line.height
  return spacing > 0 && spacing < above.size * WIDEST_SPACING && areAlike(line, above)
}

/** The number of a list's entry, with its words some way off. */
const NUMBER = /^(\P{L}\S{0,7}|\p{L}{1,2}\S?)\t(?=.*\p{L}{3})/u

/** Each cell is read by itself: two with Latin words or numbers would change places on an Arabic page. */
function readCells({ letters, cells }: Line, isRightToLeft: boolean): Cell[] {
  const ends = [...letters.flatMap((letter, place) => (letter === '\t' ? place : [])), letters.length]
  const read = cells.map((cell, place) => {
    const begin = place === 0 ? 0 : ends[place - 1]! + 1
    return { ...cell, text: inReadingOrder(letters.slice(begin, ends[place]), isRightToLeft) }
  })
  if (isRightToLeft) read.reverse()
  const [first, second, ...others] = read
  if (!second || !NUMBER.test(`${first!.text}\t${second.text}`)) return read
  return [joinCells(first!, second), ...others]
}

export const joinCells = (one: Cell, other: Cell): Cell => ({
  text: `${one.text} ${other.text}`,
  start: Math.min(one.start, other.start),
  end: Math.max(one.end, other.end),
})

/** A few Latin words do not make an Arabic line an English one, nor the other way round. */
export function readLines(page: Line[]): ReadLine[] {
  const all = page.flatMap(({ letters }) => letters).join('')
  const weight = countLetters(all, 'rtl') > countLetters(all, 'ltr') ? 3 : 1 / 3
  let isRightToLeft = weight > 1
  return page.map((line) => {
    const written = line.letters.join('')
    const [arabic, latin] = [countLetters(written, 'rtl'), countLetters(written, 'ltr')]
    // A line of numbers is read like the one before.
    if (arabic + latin > 0) isRightToLeft = arabic * weight > latin
    const cells = readCells(line, isRightToLeft)
    return { ...line, text: cells.map(({ text }) => text).join('\t'), cells, isRightToLeft }
  })
}
