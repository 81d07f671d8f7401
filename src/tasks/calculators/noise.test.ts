/*
 * Pins the noise fraction and its verdict for whole days, the separate verdict on impulse peaks,
 * and the messages for refused days. Days are written as hours keyed by level and turned into
 * segments, so a day here holds one segment per level at most.
 */
import { expect, test } from 'vitest'
import { noiseExposure } from './noise'

/** The hours at each level. */
const segmentsOf = (day: Record<number, number>) =>
  Object.entries(day).map(([level, hours]) => ({ levelDba: Number(level), hours }))

// Four hours at 95 and four at 90 add 4/4 and 4/8 to 1.5, which is too much. 93 dBA is not in the
// table: 8 / 2^0.6 gives about 5.28 hours, so one hour counts 0.1895. At 116 the fraction stays 0
// and the day still fails.
test.each([
  [{ 90: 8 }, 1, 0, false, true],
  [{ 95: 4, 90: 4 }, 1.5, 0, false, false],
  [{ 90: 8.1 }, 1.0125, 0, false, false],
  [{ 92: 6 }, 1, 0, false, true],
  [{ 97: 3 }, 1, 0, false, true],
  [{ 102: 1.5 }, 1, 0, false, true],
  [{ 85: 8 }, 0, 8, false, true],
  [{ 93: 1 }, 0.1895, 0, false, true],
  [{ 115: 0.25 }, 1, 0, false, true],
  [{ 116: 0.1 }, 0, 0, true, false],
  // For a computer these add up to a trace more than 1.
  [{ 90: 1.6, 95: 1.6, 100: 0.6, 105: 0.1 }, 1, 0, false, true],
  // The sample computation of 29 CFR 1926.52(d)(2)(iii).
  [{ 110: 0.25, 100: 0.5, 90: 1.5 }, 0.938, 0, false, true],
])(
  'hours at each level: %o',
  (day, fraction, excludedHoursBelow90, exceedsHighestTableLevel, exposureCompliant) => {
    // The null peak must leave no impulsePeakCompliant in the result.
    expect(noiseExposure({ segments: segmentsOf(day), impulsePeakDb: null })).toEqual({
      exposureFraction: expect.closeTo(fraction, 3),
      excludedHoursBelow90,
      exceedsHighestTableLevel,
      exposureCompliant,
      hearingConservationProgramRequired: !exposureCompliant,
    })
  },
)

test.each([
  [140, true],
  [140.5, false],
])('a peak of %s dB is allowed: %s', (impulsePeakDb, impulsePeakCompliant) => {
  expect(noiseExposure({ segments: segmentsOf({ 85: 8 }), impulsePeakDb })).toMatchObject({
    impulsePeakCompliant,
  })
})

// An empty day yields no segments. Twenty hours and five are each valid alone, and only their sum
// is refused.
test.each([
  [{}, undefined, 'At least one noise segment is required.'],
  [{ [-1]: 1 }, undefined, 'levelDba must be zero or a positive number.'],
  [{ 90: 0 }, undefined, 'hours must be a positive number.'],
  [{ 90: 20, 80: 5 }, undefined, 'Total segment hours cannot exceed 24.'],
  [{ 90: 1 }, -1, 'impulsePeakDb must be zero or a positive number.'],
])('a day of %o with a peak of %s is refused', (day, impulsePeakDb, message) => {
  expect(() => noiseExposure({ segments: segmentsOf(day), impulsePeakDb })).toThrow(message)
})
