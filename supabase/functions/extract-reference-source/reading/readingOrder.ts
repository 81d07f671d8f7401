// A page says where each letter stands, not in which order it is read: Arabic runs from right to left, and the numbers
// and Latin words inside it from left to right.

const RIGHT_TO_LEFT = /[\p{Script=Arabic}\p{Script=Hebrew}]/u
const DIGIT = /\p{Nd}/u
const WORD = /\p{L}/u

/** Holds a number together, as in 1,500.25 or 14/2025, but not a range such as 10-12. */
const INSIDE_NUMBER = /^[.,:/٫٬]$/

/** Stands on either side of its number, whatever the file's writer meant, and is read after it. */
const SIGN = /^[%٪°]$/

const MIRRORED: Record<string, string> = { '(': ')', ')': '(', '[': ']', ']': '[', '«': '»', '»': '«' }

type Kind = 'rtl' | 'ltr' | 'digit' | 'other'

function findKind(letter: string): Kind {
  if (DIGIT.test(letter)) return 'digit'
  // The Arabic decimal point counts as an Arabic letter, and would turn 1.8 m into 8.1 m.
  if (INSIDE_NUMBER.test(letter)) return 'other'
  if (RIGHT_TO_LEFT.test(letter)) return 'rtl'
  return WORD.test(letter) ? 'ltr' : 'other'
}

/** A document has many letters, and few different ones. */
const KINDS = new Map<number, Kind>()

/** Goes by the letter itself, whatever signs it bears. */
function kindOf(letter: string): Kind {
  const code = letter.codePointAt(0) ?? 0
  const kind = KINDS.get(code) ?? findKind(String.fromCodePoint(code))
  KINDS.set(code, kind)
  return kind
}

export const countLetters = (text: string, kind: Kind) =>
  Array.from(text).filter((letter) => kindOf(letter) === kind).length

/** For each place whether the next word after it is a Latin one. */
function latinFollows(kinds: Kind[]): boolean[] {
  let follows = false
  return kinds
    .toReversed()
    .map((kind) => (follows = kind === 'ltr' || (follows && kind !== 'rtl')))
    .toReversed()
}

/** Where the run that begins at `start` and is read from left to right ends. */
function endOfRun(letters: string[], kinds: Kind[], bound: boolean[], start: number): number {
  let end = start + 1
  let hasWords = kinds[start] === 'ltr'
  for (let next = end; next < letters.length && kinds[next] !== 'rtl'; next++) {
    if (kinds[next] === 'other') continue
    const between = letters.slice(end, next).join('')
    const isOneNumber = between === '' || INSIDE_NUMBER.test(between)
    // Numbers side by side are read from right to left, unless a Latin word follows that binds them.
    if (!hasWords && !isOneNumber && !bound[next]) break
    hasWords ||= kinds[next] === 'ltr'
    end = next + 1
  }
  const run = letters.slice(start, end).join('')
  const isOpen = run.lastIndexOf('(') > run.lastIndexOf(')')
  const isSigned = SIGN.test(letters[end] ?? '') && kinds[end - 1] === 'digit' && kinds[end + 1] !== 'digit'
  return isSigned || (isOpen && letters[end] === ')') ? end + 1 : end
}

/** Reads letters that stand from left to right from the right. Brackets stand there as they look. */
function fromRight(letters: string[]): string {
  const kinds = letters.map(kindOf)
  const bound = latinFollows(kinds)
  const runs: string[] = []
  for (let start = 0; start < letters.length;) {
    const isRun = kinds[start] === 'ltr' || kinds[start] === 'digit'
    const end = isRun ? endOfRun(letters, kinds, bound, start) : start + 1
    const run = letters.slice(start, end).join('')
    runs.push(isRun ? run : (MIRRORED[run] ?? run))
    start = end
  }
  return runs.toReversed().join('')
}

/** Reads letters that stand from left to right as they stand, apart from the Arabic words among them. */
function fromLeft(letters: string[]): string {
  const kinds = letters.map(kindOf)
  let text = ''
  for (let start = 0; start < letters.length;) {
    let end = start + 1
    for (let next = start; kinds[start] === 'rtl' && next < letters.length && kinds[next] !== 'ltr'; next++) {
      if (kinds[next] === 'rtl') end = next + 1
    }
    text += kinds[start] === 'rtl' ? fromRight(letters.slice(start, end)) : letters[start]
    start = end
  }
  return text
}

/** Stretches an Arabic word to fill its line. Some programs name the stroke wrongly. */
const STRETCH = /ـ|(?<=\p{Script=Arabic})%(?=\p{Script=Arabic})/gu

/** Puts the letters of a line, as they stand from left to right, into the order in which they are read. */
export const inReadingOrder = (letters: string[], isRightToLeft: boolean) =>
  (isRightToLeft ? fromRight(letters) : fromLeft(letters))
    .replace(STRETCH, '')
    .replace(/ *\t\s*/g, '\t')
    .replace(/ +/g, ' ')
    .trim()
