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
  const [saved, setSaved] = useState({ rows, ratings: {} as Record<string, Partial<RiskAssessmentRow>> })
  const taken = saved.rows === rows ? saved.ratings : undefined
  const latest = useCallback(
    (row: RiskAssessmentRow): RiskAssessmentRow => ({ ...row, ...taken?.[row.id] }),
    [taken],
  )
  const storedOf = useCallback((row: RiskAssessmentRow) => storedRating(latest(row)), [latest])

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
    isUnrated(latest(row)) || !haveSameNumbers(ratingOf(row), storedOf(row))

  return {
    /** A row as it is stored, as far as this page knows. */
    latest,
    ratingOf,
    edit,
    hasNewNumbers,
    isUnsaved: (row: RiskAssessmentRow) =>
      row.applicability !== 'NOT_APPLICABLE' &&
      (hasNewNumbers(row) || !isSameList(ratingOf(row).measures, storedOf(row).measures)),
    /** The backend has taken this rating. What was changed meanwhile stays, over it. */
    settle: (row: RiskAssessmentRow, sent: Rating) => {
      const { measures, reason: _, ...numbers } = sent
      setSaved((before) => ({
        rows,
        ratings: {
          ...(before.rows === rows && before.ratings),
          [row.id]: { ...numbers, controlMeasures: measures },
        },
      }))
      change((before) => {
        const { [row.id]: typedSince, ...others } = before ?? {}
        return !typedSince || typedSince === typed?.[row.id]
          ? others
          : { ...others, [row.id]: { over: { ...sent, reason: '' }, now: typedSince.now } }
      })
    },
  }
}

export type Ratings = ReturnType<typeof useRatings>
