import { useCallback, useEffect } from 'react'
import { useTyped } from '@/core/useTyped'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import { isUnsaved, type Rating, shownRating, storedRating, type TypedRating } from './ratings'

type TypedRatings = Record<string, TypedRating>

/** The ratings of an assessment as its page shows them. What is changed outlives reloads until it is saved. */
export function useRatings({ id, rows }: RiskAssessment, isEditable: boolean) {
  const [typed, change] = useTyped<TypedRatings>(`ratings ${id}`)
  const typedFor = (row: RiskAssessmentRow) => (isEditable ? typed?.[row.id] : undefined)

  useEffect(() => {
    // What was read again says itself what has been saved.
    change(
      (before) => before && Object.fromEntries(Object.entries(before).filter(([, { isSaved }]) => !isSaved)),
    )
  }, [rows, change])

  const edit = useCallback(
    (row: RiskAssessmentRow, changes: Partial<Rating>) =>
      change((before) => ({
        ...before,
        [row.id]: {
          over: storedRating(row),
          now: { ...shownRating(row, before?.[row.id]), ...changes },
        },
      })),
    [change],
  )

  /** What was changed while it was being saved stays, over what has been saved. */
  const settle = (row: RiskAssessmentRow, sent: TypedRating | undefined) =>
    change((before) => {
      const latest = before?.[row.id]
      if (!sent || !latest) return before
      return {
        ...before,
        [row.id]: latest === sent ? { ...sent, isSaved: true } : { over: sent.now, now: latest.now },
      }
    })

  const ratingOf = (row: RiskAssessmentRow) => shownRating(row, typedFor(row))
  return {
    ratingOf,
    edit,
    isUnsaved: (row: RiskAssessmentRow) =>
      row.applicability !== 'NOT_APPLICABLE' && !typedFor(row)?.isSaved && isUnsaved(row, ratingOf(row)),
    typedFor,
    settle,
  }
}

export type Ratings = ReturnType<typeof useRatings>
