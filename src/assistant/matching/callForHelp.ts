import { foldText } from '@/core/words'
import {
  CALLS,
  CALLS_TOGETHER,
  HARMLESS,
  IF,
  QUESTIONS,
  WHAT_TO_DO,
  WHOM_TO_CALL,
  WRITING,
} from './callPhrases'

/** Finds a phrase of the lists where a word begins, also behind the "and" or "so" that Arabic writes together with it. */
function phrasesOf(lists: string[]) {
  const phrases = lists.flatMap((list) => list.split(/,\s+/)).map((phrase) => phrase.trim())
  return new RegExp(`(?:^| )[وف]?(?:${phrases.join('|').replaceAll('#', '(?= |$)')})`, 'g')
}
const isIn = (text: string, phrases: RegExp) => text.search(phrases) >= 0

const calls = phrasesOf(CALLS)
const callsTogether = CALLS_TOGETHER.map((pair) => pair.map(phrasesOf))
const harmless = phrasesOf(HARMLESS)
const questions = phrasesOf(QUESTIONS)
const whatToDo = phrasesOf(WHAT_TO_DO)
const whomToCall = phrasesOf(WHOM_TO_CALL)
const suppositions = phrasesOf(IF)
const writing = phrasesOf(WRITING)

const LONGEST_CALL = 300

/** Whether a question calls for help, or only speaks of what people call for, as "what must a burns kit hold?" does. */
export function callIn(question: string): 'CALL' | 'MENTION' | null {
  // Who calls for help writes little, and in a hurry a letter many times.
  const text = foldText(question.slice(0, LONGEST_CALL))
    .replace(/(\p{L})\1{2,}/gu, '$1')
    .replace(harmless, ' ')
  const isCall =
    isIn(text, calls) || callsTogether.some((pair) => pair.every((phrases) => isIn(text, phrases)))
  if (!isCall || isIn(text, writing)) return null
  const seesIt = isIn(text, whatToDo) && !isIn(text, suppositions)
  return isIn(text, questions) && !seesIt ? 'MENTION' : 'CALL'
}

/** "He" also begins "helmet", and "lad" begins "ladder". */
const somebody = new RegExp(`${callsTogether[0]![0]!.source}s?(?![a-z])`)
/** Whether a question speaks of somebody, as most calls for help do. */
export const speaksOfSomebody = (question: string) => somebody.test(foldText(question))

/** Whether somebody wants a telephone number: it stands in the emergency plan. */
export const asksWhomToCall = (question: string) => isIn(foldText(question), whomToCall)
