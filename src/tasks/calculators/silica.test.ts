/*
 * Checks the shift average, the two threshold verdicts and the monitoring step that follows from
 * them, with and without company limits. Most inputs come from a one-sample builder, so a row
 * shows just what matters to it. Separate tests cover an average over several samples, the
 * respirator-day threshold and refused input.
 */
import { expect, test } from 'vitest'
import { silicaExposure, type SilicaInputs } from './silica'

/**
 * The null answers mean "not given", so by default no medical verdict appears in the result. The
 * rest parameter is spread last and can therefore override anything, including the samples.
 */
const shift = (concentrationUgM3: number, hours: number, rest: Partial<SilicaInputs> = {}): SilicaInputs => ({
  samples: [{ concentrationUgM3, hours }],
  isInitialMonitoring: true,
  previousResultBelowActionLevel7DaysApart: null,
  respiratorDaysPerYear: null,
  ...rest,
})
const LATER = { isInitialMonitoring: false }
const CONFIRMED = { ...LATER, previousResultBelowActionLevel7DaysApart: true }

// Columns after the limits are the average, at or above the action level, above the PEL, and the
// next step. 100 for 4 h and 40 for 10 h both give 400 / 8 = 50, and exactly 50 is not yet above
// the PEL. A confirmed earlier result does not help at 25, but at 24 it ends the monitoring.
test.each([
  [shift(100, 4), {}, 50, true, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(40, 10), {}, 50, true, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(50.1, 8), {}, 50.1, true, true, 'REPEAT_WITHIN_3_MONTHS'],
  [shift(25, 8), {}, 25, true, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(25, 8, CONFIRMED), {}, 25, true, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(24, 8), {}, 24, false, false, 'MAY_DISCONTINUE'],
  [shift(24, 8, LATER), {}, 24, false, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(24, 8, CONFIRMED), {}, 24, false, false, 'MAY_DISCONTINUE'],
  [shift(24, 8), { silicaActionLevelUgM3: 20 }, 24, true, false, 'REPEAT_WITHIN_6_MONTHS'],
  [shift(45, 8), { silicaPelUgM3: 40 }, 45, true, true, 'REPEAT_WITHIN_3_MONTHS'],
])('%o with company limits %o', (inputs, limits, twa, atOrAboveActionLevel, abovePel, monitoringAction) => {
  // The full comparison also proves that medicalSurveillanceRequired is absent when no respirator
  // days are given.
  expect(silicaExposure(inputs, limits)).toEqual({
    twaUgM3: expect.closeTo(twa, 9),
    atOrAboveActionLevel,
    abovePel,
    monitoringAction,
  })
})

// The illustration of the same formula in 29 CFR 1910.1000(d)(1): 150 for 2 h, 75 for 2 h and 50 for 4 h.
test('the average over a shift is the published one', () => {
  // 150 * 2 + 75 * 2 + 50 * 4 = 650, and 650 / 8 = 81.25.
  const samples = [
    { concentrationUgM3: 150, hours: 2 },
    { concentrationUgM3: 75, hours: 2 },
    { concentrationUgM3: 50, hours: 4 },
  ]
  expect(silicaExposure({ samples, isInitialMonitoring: true })).toMatchObject({ twaUgM3: 81.25 })
})

test.each([
  [29, false],
  [30, true],
])('%s days in a respirator need medical surveillance: %s', (respiratorDaysPerYear, needed) => {
  expect(silicaExposure(shift(10, 8, { respiratorDaysPerYear }))).toMatchObject({
    medicalSurveillanceRequired: needed,
  })
})

// The builder makes exactly one sample, so the empty list has to be put in by hand. Zero
// concentration is allowed, zero hours are not.
test.each([
  [{ ...shift(1, 1), samples: [] }, 'At least one sample is required.'],
  [shift(-1, 1), 'concentrationUgM3 must be zero or a positive number.'],
  [shift(1, 0), 'hours must be a positive number.'],
  [shift(1, 24.1), 'Total sample hours cannot exceed 24.'],
  [shift(1, 1, { respiratorDaysPerYear: -1 }), 'respiratorDaysPerYear must be zero or a positive number.'],
])('%o is refused', (inputs, message) => {
  expect(() => silicaExposure(inputs)).toThrow(message)
})
