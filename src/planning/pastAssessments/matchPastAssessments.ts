import { normalizeMatchText } from '../factorSuggest'
import { conceptsIn, conceptsOfKeys, conceptWeight, hazardsOfConcepts, isWeak } from './concepts'
import { similarity, stepWordsOf, wordsOf } from './matchWords'

/** A hazard of an earlier risk assessment, with what was done against it. */
export interface LibraryEntry {
  id: string
  /** The imported file, or the assessment that was approved here. */
  sourceId: string
  sourceTitle: string
  stepText: string
  hazardText: string
  personsExposed: string | null
  impact: string | null
  initialSeverity: number | null
  initialLikelihood: number | null
  finalSeverity: number | null
  finalLikelihood: number | null
  controls: string[]
}

/** A step that is being assessed now. */
export interface MatchStep {
  stepId: string
  description: string
  /** Its equipment, place and notes. */
  context: string
  /** Its activities and factors. */
  keys: readonly string[]
  rows: readonly { id: string; hazardText: string }[]
}

export interface PastMatch {
  kind: 'MERGE' | 'ADD'
  stepId: string
  /** The hazard that the step already has, to merge into. */
  rowId: string | null
  entry: LibraryEntry
  stepScore: number
  hazardScore: number | null
  sharedConcepts: string[]
}

interface PastStep {
  words: ReadonlySet<string>
  concepts: ReadonlySet<string>
  entries: LibraryEntry[]
}

/** A library is read once and then compared again after every change of the assessment. */
const knownSteps = new WeakMap<readonly LibraryEntry[], PastStep[]>()

const wholeText = ({ hazardText, controls }: LibraryEntry) => [hazardText, ...controls].join(' ')

/** Between two entries, so that no concept is found in the end of one and the beginning of the next. */
const APART = ' 0 '

/** The entries that one source wrote under one step. */
function toPastSteps(entries: readonly LibraryEntry[]): PastStep[] {
  const steps = new Map<string, LibraryEntry[]>()
  for (const entry of entries) {
    const key = `${entry.sourceId}|${normalizeMatchText(entry.stepText).trim()}`
    const step = steps.get(key)
    if (step) step.push(entry)
    else steps.set(key, [entry])
  }
  return [...steps.values()].map((of) => {
    const { stepText } = of[0]!
    return {
      words: stepWordsOf(stepText),
      concepts: new Set([
        ...conceptsIn(stepText, 'WORK', 'TOOL', 'EQUIPMENT'),
        ...conceptsIn(of.map(wholeText).join(APART), 'TOOL', 'EQUIPMENT'),
      ]),
      entries: of,
    }
  })
}

const hazardOf = (text: string) => ({ words: wordsOf(text), concepts: new Set(conceptsIn(text, 'HAZARD')) })
type Hazard = ReturnType<typeof hazardOf>

/** The same hazard can be told in two languages, without a word in common. */
const hazardSimilarity = (a: Hazard, b: Hazard) =>
  Math.max(similarity(a.words, b.words), 0.9 * similarity(a.concepts, b.concepts))

interface Similarity {
  past: PastStep
  score: number
  isWorded: boolean
  shared: string[]
}

/** How each past step resembles one that is assessed now: in its wording, or in the work, tools and equipment. */
function compareWith({ description, context, keys }: MatchStep, threshold: number) {
  const told = `${description} ${context}`
  const wordings = [stepWordsOf(description), ...(context ? [stepWordsOf(told)] : [])]
  const concepts = new Set([...conceptsIn(told, 'WORK', 'TOOL', 'EQUIPMENT'), ...conceptsOfKeys(keys)])
  return (past: PastStep): Similarity => {
    const wording = Math.max(...wordings.map((words) => similarity(words, past.words)))
    const shared = [...concepts].filter((concept) => past.concepts.has(concept))
    const kind = shared.every(isWeak) ? 0 : similarity(concepts, past.concepts, conceptWeight)
    return { past, score: Math.max(wording, kind), isWorded: wording >= threshold, shared }
  }
}

/** A step that is similar only in its kind of work lends what belongs to that. */
function lentEntries({ past, isWorded, shared }: Similarity) {
  const told = past.entries.filter(({ hazardText }) => hazardText.trim())
  if (isWorded) return told
  const relevant = new Set([...shared, ...hazardsOfConcepts(shared)])
  return told.filter((entry) => conceptsIn(wholeText(entry)).some((concept) => relevant.has(concept)))
}

/** The hazards of earlier assessments that fit the steps of this one, each into a hazard that is there or as a new one. */
export function matchPastAssessments(
  steps: readonly MatchStep[],
  entries: readonly LibraryEntry[],
  { stepThreshold = 0.34, hazardThreshold = 0.4, maxPastSteps = 2 } = {},
): PastMatch[] {
  const pastSteps = knownSteps.get(entries) ?? toPastSteps(entries)
  knownSteps.set(entries, pastSteps)
  return steps.flatMap((step) => {
    const similar = pastSteps
      .map(compareWith(step, stepThreshold))
      .filter(({ score }) => score >= stepThreshold)
      .toSorted((a, b) => b.score - a.score)
      .slice(0, maxPastSteps)
    const rows = step.rows.map(({ id, hazardText }) => ({ id, hazard: hazardOf(hazardText) }))
    const taken: Hazard[] = []
    return similar.flatMap((found) =>
      lentEntries(found).flatMap((entry): PastMatch[] => {
        const hazard = hazardOf(entry.hazardText)
        if (taken.some((other) => hazardSimilarity(hazard, other) >= 0.8)) return []
        taken.push(hazard)
        const scores = rows.map((row) => hazardSimilarity(hazard, row.hazard))
        const hazardScore = rows.length > 0 ? Math.max(...scores) : null
        const merges = hazardScore !== null && hazardScore >= hazardThreshold
        return [
          {
            kind: merges ? 'MERGE' : 'ADD',
            stepId: step.stepId,
            rowId: merges ? rows[scores.indexOf(hazardScore)]!.id : null,
            entry,
            stepScore: found.score,
            hazardScore,
            sharedConcepts: found.shared,
          },
        ]
      }),
    )
  })
}
