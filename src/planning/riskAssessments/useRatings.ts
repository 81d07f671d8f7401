import { useCallback, useState } from 'react'
import { useTyped } from '@/core/useTyped'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import {
  haveSameNumbers,
  isSameList,
  isUnrated,
  type Rating,
  shownRating,
  storedRating,
  type TypedRating,
} from './ratings'

/** The ratings of an assessment as its page shows them. What is changed outlives reloads until it is saved. */
export function useRatings({ id, rows }: RiskAssessment, isEditable: boolean) {
  const [typed, change] = useTyped<Record<string, TypedRating>>(`ratings ${id}`)
  // What the backend has taken, until the page has read its rows again.
  const [saved, setSaved] = useState({ rows, ratings: {} as Record<string, Rating> })
  const taken = saved.rows === rows ? saved.ratings : undefined
  const storedOf = useCallback((row: RiskAssessmentRow) => taken?.[row.id] ?? storedRating(row), [taken])

  const edit = useCallback(
    (row: RiskAssessmentRow, changes: Partial<Rating>) =>
      change((before) => {
        const over = storedOf(row)
        return { ...before, [row.id]: { over, now: { ...shownRating(over, before?.[row.id]), ...changes } } }
      }),
    [change, storedOf],
  )

  const ratingOf = (row: RiskAssessmentRow) =>
    shownRating(storedOf(row), isEditable ? typed?.[row.id] : undefined)
  const hasNewNumbers = (row: RiskAssessmentRow) =>
    (isUnrated(row) && !taken?.[row.id]) || !haveSameNumbers(ratingOf(row), storedOf(row))

  return {
    ratingOf,
    edit,
    hasNewNumbers,
    isUnsaved: (row: RiskAssessmentRow) =>
      row.applicability !== 'NOT_APPLICABLE' &&
      (hasNewNumbers(row) || !isSameList(ratingOf(row).measures, storedOf(row).measures)),
    /** The backend has taken this rating. What was changed meanwhile stays, over it. */
    settle: (row: RiskAssessmentRow, sent: Rating) => {
      const stored = { ...sent, reason: '' }
      setSaved((before) => ({
        rows,
        ratings: { ...(before.rows === rows && before.ratings), [row.id]: stored },
      }))
      change((before) => {
        const { [row.id]: latest, ...others } = before ?? {}
        return !latest || latest === typed?.[row.id]
          ? others
          : { ...others, [row.id]: { over: stored, now: latest.now } }
      })
    },
  }
}

export type Ratings = ReturnType<typeof useRatings>
