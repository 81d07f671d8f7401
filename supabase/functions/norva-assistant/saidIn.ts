import type { Said } from '../shared/ai/providers.ts'
import { wordsIn } from '../shared/ai/reader.ts'
import { actionsIn } from './actions.ts'
import { figuresBeyond } from './figures.ts'
import type { Findings } from './findings.ts'

const LOOK_UPS = ['library', 'records', 'work'] as const

/** What a model wants to know before it answers. */
export interface LookUp {
  tool: (typeof LOOK_UPS)[number]
  words: string
}

const CONFIDENCES = ['HIGH', 'MEDIUM', 'LOW']

/** What a model wrote for people, and the line of JSON behind it. Some leave that out whatever they are told. */
function partsOf({ text }: Said): { words: string; rest: Record<string, unknown> } {
  for (const { index } of text.matchAll(/^\s*\{/gm)) {
    const rest = parsed(text.slice(index).replace(/`+\s*$/, ''))
    if (rest)
      return {
        words: text
          .slice(0, index)
          .replace(/`+(json)?\s*$/, '')
          .trim(),
        rest,
      }
  }
  return { words: text.trim(), rest: { outsideLibrary: true } }
}

function parsed(text: string): Record<string, unknown> | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export function lookUpIn(reply: Said): LookUp | null {
  const { lookUp, words } = partsOf(reply).rest
  const tool = LOOK_UPS.find((known) => known === lookUp)
  return tool ? { tool, words: wordsIn(words) } : null
}

interface Basis {
  findings: Findings
  /** What the model was given, as text. What it has said before is no part of it. */
  given: string
  /** The ids of the help topics among it. */
  topics: string[]
  /** It has read pages of the web, which it does not cite. */
  hasReadWeb: boolean
  /** It has read the company's figures, which it does not cite either. */
  hasReadWork: boolean
  /** A photo or a file: nothing tells whether the model has read it right. */
  isFile: boolean
}

/**
 * A model's answer, checked against what it was given: it rests on no source that does not exist. One that rests on none is
 * uncertain, however sure its model is.
 */
export function answerIn(reply: Said, { findings, given, topics, hasReadWeb, hasReadWork, isFile }: Basis) {
  const { words, rest } = partsOf(reply)
  const invented: string[] = []
  let hasSource = hasReadWork
  const text = words.replaceAll(/ ?\[([SRH]\d+)\]/g, (mark, id: string) => {
    const source = findings.all.find((one) => one.id === id)
    if (source) source.cited = true
    if (source || topics.includes(id) || findings.records.some(({ name }) => name === id)) hasSource = true
    else invented.push(id)
    return source ? mark : ''
  })
  const figures = figuresBeyond(text, given)
  const isMadeUp = invented.length > 0 || figures.length > 0
  // Pages of the web are not at hand here, and most have figures.
  const isUnchecked = isFile || (!hasReadWeb && (!hasSource || isMadeUp))
  return {
    text,
    isUnchecked,
    confidence: (!isUnchecked && CONFIDENCES.find((known) => known === rest.confidence)) || 'LOW',
    outsideLibrary: isUnchecked || Boolean(rest.outsideLibrary) || isMadeUp,
    actions: actionsIn(rest.actions),
    notes: [
      ...(invented.length > 0 ? [`THE ANSWER NAMED SOURCES THAT DO NOT EXIST: ${invented.join(', ')}`] : []),
      ...(figures.length > 0 ? [`FIGURES THAT STAND IN NO SOURCE: ${figures.join(', ')}`] : []),
    ],
  }
}
