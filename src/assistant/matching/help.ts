import i18next from 'i18next'
import { helpSections } from '../help/helpSections'
import { corrected } from './spelling'
import { subjectOf } from './spoken'
import { overlapScore } from './words'

export interface HelpMatch {
  /** The section in which it stands. */
  section: string
  name: string
  body: string
  score: number
}

const LOWEST_SCORE = 0.55

/** The help topics that speak of a question, the best first. A topic's name says more than its text. */
export function matchHelp(text: string): HelpMatch[] {
  const tokens = subjectOf(text)
  return helpSections(i18next.getFixedT(null, 'help'))
    .flatMap(({ title, items }) => items.map((item) => ({ section: title, ...item })))
    .map((topic) => ({
      ...topic,
      score: 1.4 * overlapScore(tokens, topic.name) + overlapScore(tokens, `${topic.section} ${topic.body}`),
    }))
    .filter(({ score }) => score >= LOWEST_SCORE)
    .toSorted((one, other) => other.score - one.score)
}

/** Also where a letter of the question is wrong. */
export function matchHelpAsMeant(text: string): HelpMatch[] {
  const [typed, meant] = [matchHelp(text), matchHelp(corrected(text))]
  return (meant[0]?.score ?? 0) > (typed[0]?.score ?? 0) ? meant : typed
}

export const searchHelp = (query: string, limit = 4) =>
  matchHelp(query)
    .slice(0, limit)
    .map(({ name, body }) => ({ name, body }))
