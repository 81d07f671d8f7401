/**
 * Writes numbers as computers do: people also write 2000 as "2,000", 1.5 as "1,5" or «١٫٥», and 10% as «%10». Models print some of
 * them in bold.
 */
const withPlainNumbers = (text: string) =>
  text
    .replace(/\p{Cf}|\*\*/gu, '')
    .replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))
    .replace(/(?<=\d)[,٬](?=\d{3}(?!\d))/g, '')
    .replace(/(?<=\d)[,٫](?=\d)/g, '.')
    .replace(/[%٪](\d+(?:\.\d+)?)/g, '$1%')

/** How records and sources are called, and how often a model may look something up. The digits in it measure nothing. */
const NO_MEASURE = /[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}|\b[SRH]\d+\b|"lookUpsLeft":\d/g

/** From one to ten: what the library calls "three legs" are "3 legs" in an answer. */
const SPELT = [
  'one|واحدة?',
  'two|اثن(?:ان|ين|تان|تين)',
  'three|ثلاثة?',
  'four|[أا]ربعة?',
  'five|خمسة?',
  'six|ستة?',
  'seven|سبعة?',
  'eight|ثماني?ة?',
  'nine|تسعة?',
  'ten|عشرة?',
].map((words) => new RegExp(`(?<!\\p{L})[وبل]?(?:${words})(?!\\p{L})`, 'iu'))

/** How the lines of a list begin: "- ", "2. ", «٣- ». */
const ITEMS = /^[^\p{L}\d\n]*(?:[-*•]|\d+[.):-]+(?!\d))/gmu

/**
 * A number before a word or a sign, or before the other end of its range: where safety depends on one, it has to stand somewhere.
 * "CO2", "m3", "14:00" and "2nd" have none.
 */
const FIGURES =
  /(?<![\d.:/م]|[a-z]-?)(\d+(?:\.\d+)?)(?!\.?\d|(?:st|nd|rd|th)\b)(?=(?:\s?[-–—]\s?\d[\d.]*)?((?:[^\S\n]*|-)[\p{L}%٪°][^\s.,،;:)]*))/giu

/** The figures of an answer that stand nowhere in what its model was given. */
export function figuresBeyond(answer: string, given: string): string[] {
  const material = withPlainNumbers(given.replace(NO_MEASURE, ''))
  const known = new Set(material.match(/\d+(?:\.\d+)?/g)?.map(Number))
  SPELT.forEach((words, place) => words.test(material) && known.add(place + 1))
  const text = withPlainNumbers(answer)
  // "Three things" are as many as are listed.
  known.add(text.match(ITEMS)?.length ?? 0)
  const figures = [...text.replace(ITEMS, '').matchAll(FIGURES)].filter(
    ([, number]) => !known.has(Number(number)),
  )
  return [...new Set(figures.map(([, number, word]) => `${number}${word}`))]
}
