import i18next from 'i18next'
import { helpSections } from '../help/helpSections'
import { assistantTokens, isBeginning } from './words'

/** One letter makes another word of a short one. */
const isLongEnough = (word: string) => word.length > 3

/** What follows the letters with which both words begin. */
function unlike(typed: string, word: string): [string, string] {
  let same = 0
  while (same < typed.length && typed[same] === word[same]) same++
  return [typed.slice(same), word.slice(same)]
}

/** What happens in a hurry, the likeliest first: a letter is left out, doubled or swapped, or is the wrong one. */
const SLIPS: ((typed: string, word: string) => boolean)[] = [
  (typed, word) =>
    typed === word.slice(1) ||
    typed.slice(1) === word ||
    (typed.slice(2) === word.slice(2) && typed[0] === word[1] && typed[1] === word[0]),
  (typed, word) => typed.slice(1) === word.slice(1),
]

/** A question with its slips put right, where the help has one word that can be meant. */
export function corrected(question: string): string {
  const texts = helpSections(i18next.getFixedT(null, 'help')).flatMap(({ title, items }) => [
    title,
    ...items.flatMap(({ name, body }) => [name, body]),
  ])
  const known = [...new Set(assistantTokens(texts.join(' ')))].filter(isLongEnough)

  function correct(word: string) {
    if (!isLongEnough(word) || known.some((one) => isBeginning(one, word))) return word
    const meant = SLIPS.map((isSlip) => known.filter((one) => isSlip(...unlike(word, one))))
    const likeliest = meant.find((words) => words.length > 0)
    return likeliest?.length === 1 ? likeliest[0]! : word
  }
  return assistantTokens(question).map(correct).join(' ')
}
