import { withoutArticle } from '@/core/finding'
import { foldText } from '@/core/words'

/** Words that say nothing about what somebody looks for. */
export const ASSISTANT_STOP_WORDS = new Set(
  foldText(
    `في من الى على عن مع هل ما ماذا ايه اي كيف ازاي انا انت هو هي هذا هذه ده دي اللي الذي التي ان او و يا لو كان يكون
    عايز عاوز اريد ممكن من فضلك لو سمحت the a an of to in on for and or is are what how do does can i me my you please
    with about`,
  ).split(' '),
)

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

const areLongEnough = (one: string, other: string) => Math.min(one.length, other.length) >= SHORTEST_BEGINNING

/** Whether one word is the other with an ending. */
const isLonger = (one: string, other: string) =>
  areLongEnough(one, other) && (one.startsWith(other) || other.startsWith(one))

/** Whether two words are one in other forms. Arabic writes "for" and "by" together with the second. */
export const isBeginning = (one: string, other: string) =>
  isLonger(one, other) ||
  (areLongEnough(one, other) && (oneOf(one) === oneOf(other) || one === other.replace(/^[لب]/, '')))

/** Those words of a question of which a text speaks. */
export function wordsIn(tokens: readonly string[], text: string, isSame = isBeginning) {
  const known = assistantTokens(text)
  return tokens.filter((token) => known.some((word) => word === token || isSame(word, token)))
}

/** How much of a question a text speaks of, from 0 to 1. */
export const overlapScore = (tokens: readonly string[], text: string, isSame = isBeginning) =>
  tokens.length === 0 ? 0 : wordsIn(tokens, text, isSame).length / tokens.length
