const MARKS = /[\u0610-\u061a\u064b-\u065f\u0670\u06d6-\u06ed\u0640]/g

const LETTERS: Record<string, string> = { أ: 'ا', إ: 'ا', آ: 'ا', ٱ: 'ا', ة: 'ه', ى: 'ي', ؤ: 'و', ئ: 'ي' }

/** One form for all spellings of a text: bare lower-case words, and one letter for each that Arabic writes in several ways. */
export const foldText = (text: string) =>
  text
    .toLowerCase()
    .replace(MARKS, '')
    .replace(/[أإآٱةىؤئ]/g, (letter) => LETTERS[letter]!)
    .replace(/[^\p{L}\p{N}\s]/gu, ' ')
    .replace(/\s+/g, ' ')
    .trim()

/** Words that say nothing about what somebody looks for. */
export const ASSISTANT_STOP_WORDS = new Set(
  foldText(
    `في من الى على عن مع هل ما ماذا ايه اي كيف ازاي انا انت هو هي هذا هذه ده دي اللي الذي التي ان او و يا لو كان يكون
    عايز عاوز اريد ممكن من فضلك لو سمحت the a an of to in on for and or is are what how do does can i me my you please
    with about`,
  ).split(' '),
)

/** Words this short are whole without the article that they seem to begin with. */
const SHORTEST = 4

function withoutArticle(word: string) {
  const bare = word.length > SHORTEST ? word.replace(/^ال/, '') : word
  return bare.length > SHORTEST ? bare.replace(/^[وبف]ال/, '').replace(/^لل/, '') : bare
}

/** What a text is about, word by word. */
export const assistantTokens = (text: string) =>
  foldText(text)
    .split(' ')
    .map(withoutArticle)
    .filter((word) => word.length > 1 && !ASSISTANT_STOP_WORDS.has(word))

/** Whether one of the phrases stands anywhere in the text, also within a word. */
export function hasPhrase(text: string, phrases: readonly string[]) {
  const folded = foldText(text)
  return phrases.some((phrase) => folded.includes(foldText(phrase)))
}

/** Whether one of the phrases stands in the text as words of its own. */
export function hasWords(text: string, phrases: readonly string[]) {
  const folded = ` ${foldText(text)} `
  return phrases.some((phrase) => folded.includes(` ${foldText(phrase)} `))
}

/** Whether a word of the text begins with one of the phrases. */
export function hasWordStart(text: string, phrases: readonly string[]) {
  const folded = ` ${foldText(text)}`
  return phrases.some((phrase) => folded.includes(` ${foldText(phrase)}`))
}

/** The question without its command words: "open the incidents page" leaves "the incidents page". */
export function stripPhrases(text: string, phrases: readonly string[]) {
  let left = ` ${foldText(text)} `
  for (const phrase of phrases.toSorted((one, other) => other.length - one.length)) {
    const words = ` ${foldText(phrase)} `
    while (left.includes(words)) left = left.replace(words, ' ')
  }
  return left.trim()
}

const SHORTEST_BEGINNING = 3

/** One of "خوذات" is a "خوذة". */
const oneOf = (word: string) => word.replace(/ات$/, 'ه')

/** Whether two words are one in other forms. */
export const isBeginning = (one: string, other: string) =>
  Math.min(one.length, other.length) >= SHORTEST_BEGINNING &&
  (one.startsWith(other) || other.startsWith(one) || oneOf(one) === oneOf(other))

/** How much of a question a text speaks of, from 0 to 1. */
export function overlapScore(tokens: readonly string[], text: string) {
  if (tokens.length === 0) return 0
  const known = assistantTokens(text)
  const matched = tokens.filter((token) => known.some((word) => word === token || isBeginning(word, token)))
  return matched.length / tokens.length
}
