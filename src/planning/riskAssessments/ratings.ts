import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { isPlaceholder } from './hazardSteps'

/** What a reviewer says of one hazard. */
export interface Rating {
  initialSeverity: number
  initialLikelihood: number
  finalSeverity: number
  finalLikelihood: number
  measures: string[]
  /** Why the numbers are others than those stored. */
  reason: string
}

/** A rating that was changed on the page, and the stored one over which it was. */
export interface TypedRating {
  over: Rating
  now: Rating
}

const NUMBERS = ['initialSeverity', 'initialLikelihood', 'finalSeverity', 'finalLikelihood'] as const

/** What is stored. A number that is missing is proposed. */
export function storedRating(row: RiskAssessmentRow): Rating {
  const initialSeverity = row.initialSeverity ?? row.defaultSeverity ?? 3
  const initialLikelihood = row.initialLikelihood ?? 3
  return {
    initialSeverity,
    initialLikelihood,
    finalSeverity: row.finalSeverity ?? initialSeverity,
    finalLikelihood: row.finalLikelihood ?? initialLikelihood,
    measures: row.controlMeasures,
    reason: '',
  }
}

export const haveSameNumbers = (one: Rating, other: Rating) =>
  NUMBERS.every((number) => one[number] === other[number])

export const isSameList = (one: readonly string[], other: readonly string[]) =>
  one.length === other.length && one.every((item, place) => item === other[place])

/** The stored controls, with what was added to and taken from them on the page, where somebody else has changed them. */
function mergedMeasures(stored: string[], { over, now }: TypedRating) {
  if (isSameList(stored, over.measures)) return now.measures
  const kept = stored.filter((measure) => now.measures.includes(measure) || !over.measures.includes(measure))
  const added = now.measures.filter(
    (measure) => !over.measures.includes(measure) && !stored.includes(measure),
  )
  return [...kept, ...added]
}

/** What the page shows: changed numbers hold as long as the stored ones under them are the same. */
export function shownRating(stored: Rating, typed?: TypedRating): Rating {
  if (!typed) return stored
  const shown = haveSameNumbers(typed.over, stored) ? typed.now : stored
  return { ...shown, measures: mergedMeasures(stored.measures, typed) }
}

/** A hazard that nobody has judged, such as a model's: its numbers are only proposed, and somebody has to save them. */
export const isUnrated = (row: RiskAssessmentRow) =>
  !isPlaceholder(row) && NUMBERS.some((number) => row[number] === null)

const within = (value: number) => Math.min(5, Math.max(1, value))

/** Whoever corrects the risk before the controls corrects what is left of it with them. */
export const withInitialSeverity = (rating: Rating, initialSeverity: number): Partial<Rating> => ({
  initialSeverity,
  ...(rating.finalSeverity === rating.initialSeverity && { finalSeverity: initialSeverity }),
})

export const withInitialLikelihood = (rating: Rating, initialLikelihood: number): Partial<Rating> => ({
  initialLikelihood,
  finalLikelihood: within(rating.finalLikelihood + initialLikelihood - rating.initialLikelihood),
})
