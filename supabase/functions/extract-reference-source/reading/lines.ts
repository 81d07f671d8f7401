/** A letter on a page, in the direction in which its line runs. */
export interface Letter {
  text: string
  /** Where it begins along its line, from the left. */
  start: number
  /** Where its ink begins and ends. */
  left: number
  end: number
  /** How high its line stands on the page. */
  height: number
  size: number
}

/** What stands on one line of a page, from left to right. */
export interface Line extends Omit<Letter, 'text' | 'left'> {
  /** With a tab where one cell of a table ends. */
  letters: string[]
  /** How far each of these cells reaches. */
  cells: { start: number; end: number }[]
  /** How much room the outermost words take. */
  words: { left: number; right: number }
}

// As shares of the letters' size.
/** Letters that are further apart have a blank between them. */
const BLANK = 0.15
/** Those that are much further apart stand in two cells of a table. Words that are spread to fill a line come closer. */
const CELL = 0.9
/** Letters that begin nearer to each other than this are drawn as one sign. */
const SAME_PLACE = 0.03
/** Letters of one line may stand this far above each other, and vowel signs further if they stand over the last one. */
const RAISED = 0.5
const RAISED_SIGN = 1.5
const OVER_LETTER = 1.5

const isSign = ({ text }: Letter) => /^\p{M}+$/u.test(text)

/** A vowel sign stands over the letter that it belongs to, wherever it begins. */
const placeOf = (letter: Letter) => (isSign(letter) ? (letter.start + letter.end) / 2 : letter.start)

/** One sign can stand for two letters. Where the file tells which part is which, they are two all the same. */
const areOneSign = (one: Letter, other: Letter) =>
  other.start - one.start < other.size * SAME_PLACE && other.left - one.left < other.size * SAME_PLACE

/** One sign for two letters names them in either order, and is always read as lām before alif. */
const inPair = (text: string) => text.replace(/^([اأإآ])ل$/, 'ل$1')

const BRACKETS = [
  ['(', ')'],
  ['[', ']'],
  ['«', '»'],
] as const

/**
 * Files name brackets as they look or as they are meant. On paper one opens to the letters on its right and closes those
 * on its left; between letters, the one that is open decides.
 */
function standBrackets(letters: string[]): string[] {
  const isText = (place: number) => /[\p{L}\p{N}]/u.test(letters[place] ?? '')
  const open = new Set<string>()
  return letters.map((letter, place) => {
    const pair = BRACKETS.find(([opening, closing]) => letter === opening || letter === closing)
    if (!pair) return letter
    const [opening, closing] = pair
    const [after, before] = [isText(place - 1), isText(place + 1)]
    const closes = after === before ? open.has(opening) : after
    if (closes) open.delete(opening)
    else open.add(opening)
    return closes ? closing : opening
  })
}

function toLine(unsorted: Letter[]): Line {
  const sorted = unsorted.toSorted((one, other) => placeOf(one) - placeOf(other) || one.left - other.left)
  const { start, height, size } = unsorted.find((letter) => !isSign(letter)) ?? unsorted[0]!
  const line = { start: Math.min(start, sorted[0]!.start), end: -Infinity, height, size }
  const letters: string[] = []
  const words: { start: number; end: number }[] = []
  const cells: { start: number; end: number }[] = []
  let last: Letter | undefined
  for (const letter of sorted) {
    const previous = letters.at(-1)
    if (previous !== undefined && (isSign(letter) || areOneSign(last!, letter))) {
      letters[letters.length - 1] = isSign(letter) ? previous + letter.text : inPair(previous + letter.text)
    } else {
      const gap = (letter.start - line.end) / letter.size
      if (gap > BLANK && previous !== undefined) letters.push(gap > CELL ? '\t' : ' ')
      if (!letters.at(-1)?.trim()) words.push({ start: letter.start, end: letter.end })
      if (previous === undefined || letters.at(-1) === '\t')
        cells.push({ start: letter.start, end: letter.end })
      letters.push(letter.text)
    }
    last = letter
    line.end = Math.max(line.end, letter.end)
    words.at(-1)!.end = cells.at(-1)!.end = line.end
  }
  const [left, right] = [words[0]!, words.at(-1)!]
  return {
    ...line,
    letters: standBrackets(letters),
    cells,
    words: { left: left.end - left.start, right: right.end - right.start },
  }
}

/** The lines of a page, in the order in which they were written. */
export function gatherLines(letters: Letter[]): Line[] {
  const lines: Letter[][] = []
  let height = Number.NaN
  for (const letter of letters) {
    const current = lines.at(-1)
    const isOverLast =
      isSign(letter) && Math.abs((current?.at(-1)?.start ?? 0) - letter.start) < letter.size * OVER_LETTER
    const allowed = letter.size * (isOverLast ? RAISED_SIGN : RAISED)
    if (current && !(Math.abs(height - letter.height) >= allowed)) current.push(letter)
    else lines.push([letter])
    // A line that begins with a sign stands where its first letter does.
    if (!isSign(letter)) height = letter.height
    else if (lines.at(-1)?.length === 1) height = Number.NaN
  }
  return lines.map(toLine).filter((line) => line.letters.some((text) => text.trim()))
}
