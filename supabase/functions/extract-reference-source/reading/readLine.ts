import type { Line } from './lines.ts'
import { countLetters, inReadingOrder } from './readingOrder.ts'

/** A line as it is read. */
export interface ReadLine extends Line {
  text: string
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

/** The number of a list's entry, and how far away its words begin. */
const NUMBER = /^(\P{L}\S{0,7}|\p{L}{1,2}\S?)\t/u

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
    const text = inReadingOrder(line.letters, isRightToLeft).replace(NUMBER, '$1 ')
    return { ...line, text, isRightToLeft }
  })
}
