/*
 * Pins down how ratings behave while they are edited: what becomes of unsaved changes when the
 * stored row moves on, which rows still wait for a rating, and how the remaining risk follows the
 * initial one. The cases vary one rated row that the row helper makes.
 */
import { expect, test } from 'vitest'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import {
  isUnrated,
  shownRating,
  storedRating,
  withInitialLikelihood,
  withInitialSeverity,
  type Rating,
} from './ratings'

/**
 * The cast hides that only these fields are filled; a function that reads another one gets
 * undefined here.
 */
const row = (changes: Partial<RiskAssessmentRow> = {}) =>
  ({
    hazardCode: 'LFT-01',
    applicability: 'TO_CONFIRM',
    defaultSeverity: 5,
    initialSeverity: 4,
    initialLikelihood: 3,
    finalSeverity: 4,
    finalLikelihood: 2,
    controlMeasures: ['Barriers'],
    ...changes,
  }) as RiskAssessmentRow

/**
 * Pairs the rating that the typing began from with what it has become, so that shownRating can
 * tell the user's changes from those stored since.
 */
const typedOver = (stored: RiskAssessmentRow, changes: Partial<Rating>) => {
  const over = storedRating(stored)
  return { over, now: { ...over, ...changes } }
}

test.each<[string, Partial<RiskAssessmentRow>, Partial<Rating>]>([
  [
    'stay while nobody else has changed them',
    {},
    { finalLikelihood: 1, reason: 'Fenced', measures: ['Net'] },
  ],
  [
    'give way to numbers stored since, and add their controls to those stored since',
    { finalLikelihood: 4, controlMeasures: ['Barriers', 'Banksman'] },
    { finalLikelihood: 4, reason: '', measures: ['Banksman', 'Net'] },
  ],
])('changes that are not saved %s', (_, storedSince, shown) => {
  // In the second case likelihood has gone from 2 to 4 in the store, so the typed 1 and its reason
  // are dropped. The controls are merged: Banksman comes in, Net stays, and Barriers, which the
  // typed list left out, does not return.
  const typed = typedOver(row(), { finalLikelihood: 1, reason: 'Fenced', measures: ['Net'] })
  expect(shownRating(storedRating(row(storedSince)), typed)).toMatchObject(shown)
})

const unrated = { initialSeverity: null, initialLikelihood: null, finalSeverity: null, finalLikelihood: null }

// Missing numbers alone do not decide it: the last two rows both have none, but the last names no
// hazard that could be rated.
test.each<[string, Partial<RiskAssessmentRow>, boolean]>([
  ['a rated hazard', {}, false],
  [
    'a hazard that a model added and nobody has rated',
    { ...unrated, aiNotInLibrary: true, hazardCode: null },
    true,
  ],
  [
    'a step to verify on site',
    { ...unrated, hazardCode: null, applicability: 'REQUIRES_FIELD_VERIFICATION' },
    false,
  ],
])('%s has still to be rated: %s', (_, changes, isWaiting) => {
  expect(isUnrated(row(changes))).toBe(isWaiting)
})

test('the risk that is left follows the one before the controls, within the scale', () => {
  const rating = storedRating(row())
  // Severity is 4 before and after the controls, so both move to 5. In the next case the final 2
  // already differs and is left alone.
  expect(withInitialSeverity(rating, 5)).toEqual({ initialSeverity: 5, finalSeverity: 5 })
  expect(withInitialSeverity({ ...rating, finalSeverity: 2 }, 5)).toEqual({ initialSeverity: 5 })
  // Likelihood starts at 3. Moving the final number by the same two steps would give 4 + 2 = 6
  // here and 2 - 2 = 0 below; the ends of the scale, 5 and 1, are expected instead.
  expect(withInitialLikelihood({ ...rating, finalLikelihood: 4 }, 5).finalLikelihood).toBe(5)
  expect(withInitialLikelihood(rating, 1).finalLikelihood).toBe(1)
})
