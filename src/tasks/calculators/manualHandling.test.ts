/*
 * Pins the lifting equation as a whole and multiplier by multiplier against published tables. It
 * also fixes how a lift out of range looks, both in memory and after a trip through JSON, and
 * which inputs are refused.
 */
import { expect, test } from 'vitest'
import { nioshLift, type LiftInputs } from './manualHandling'

/**
 * Every multiplier is 1 for this lift, so the limit is the full 23 kg and the index is 1. Tests
 * that change one input therefore see the effect of that input alone.
 */
const IDEAL: LiftInputs = {
  horizontalCm: 25,
  verticalCm: 75,
  verticalTravelCm: 25,
  asymmetryAngleDeg: 0,
  coupling: 'GOOD',
  loadKg: 23,
}

// In the third row the multipliers are 0.625, 0.925, 0.91, 0.904 and 0.95, which bring 23 kg down
// to 10.39, and 15 / 10.39 is 1.44. Hands at 10 cm and travel of 0 are both raised to 25, and an
// index of exactly 3 is already HIGH. The last three rows each put one input just past its range.
test.each([
  [25, 75, 25, 0, 'GOOD', 23, 23, 1, 'ACCEPTABLE'],
  [25, 75, 25, 0, 'GOOD', 23.5, 23, 1.02, 'MODERATE'],
  [40, 50, 50, 30, 'FAIR', 15, 10.39, 1.44, 'MODERATE'],
  [50, 30, 80, 90, 'POOR', 25, 5.59, 4.48, 'HIGH'],
  [10, 75, 0, 0, 'FAIR', 69, 23, 3, 'HIGH'],
  [25, 75, 175, 0, 'GOOD', 23, 19.45, 1.18, 'MODERATE'],
  [25, 75, 200, 0, 'GOOD', 23, 19.45, 1.18, 'MODERATE'],
  [64, 75, 25, 0, 'GOOD', 1, 0, Infinity, 'HIGH'],
  [25, 176, 25, 0, 'GOOD', 1, 0, Infinity, 'HIGH'],
  [25, 75, 25, 136, 'GOOD', 1, 0, Infinity, 'HIGH'],
] as const)(
  'hands %s cm out and %s cm up, %s cm of travel, %s degrees of twist, %s grip, %s kg',
  (horizontalCm, verticalCm, verticalTravelCm, asymmetryAngleDeg, coupling, loadKg, limit, index, risk) => {
    const lift = { horizontalCm, verticalCm, verticalTravelCm, asymmetryAngleDeg, coupling, loadKg }
    expect(nioshLift(lift)).toEqual({
      recommendedWeightLimitKg: limit,
      liftingIndex: index,
      riskCategory: risk,
      multipliers: expect.any(Object),
      outOfRange: limit === 0,
    })
  },
)

// Applications Manual for the Revised NIOSH Lifting Equation (DHHS 94-110), Tables 1 to 4.
test.each([
  ['horizontal', 'horizontalCm', { 25: 1, 30: 0.83, 40: 0.63, 50: 0.5, 63: 0.4, 64: 0 }],
  ['vertical', 'verticalCm', { 0: 0.78, 30: 0.87, 75: 1, 100: 0.93, 175: 0.7, 176: 0 }],
  ['distance', 'verticalTravelCm', { 25: 1, 40: 0.93, 55: 0.9, 100: 0.87, 175: 0.85 }],
  ['asymmetry', 'asymmetryAngleDeg', { 0: 1, 45: 0.86, 90: 0.71, 135: 0.57, 136: 0 }],
] as const)('the %s multiplier is the published one', (multiplier, input, table) => {
  // The tables give two decimals, so half a unit of the second decimal is allowed, plus a trace: a
  // vertical of 0 computes to 0.775 against 0.78. Object keys are strings and must be turned back
  // into numbers.
  for (const [value, published] of Object.entries(table)) {
    const { multipliers } = nioshLift({ ...IDEAL, [input]: Number(value) })
    expect(Math.abs(multipliers[multiplier] - published), value).toBeLessThanOrEqual(0.00501)
  }
})

test('an index that cannot be given arrives as null', () => {
  const stored = JSON.parse(JSON.stringify(nioshLift({ ...IDEAL, horizontalCm: 64 })))
  expect(stored).toMatchObject({ liftingIndex: null, outOfRange: true })
})

// The first case has two faults and shows that the measurements are checked before the load.
test.each([
  [{ asymmetryAngleDeg: NaN, loadKg: 0 }, 'asymmetryAngleDeg must be a finite number.'],
  [{ loadKg: 0 }, 'loadKg must be a positive, finite number.'],
])('%o is refused', (inputs, message) => {
  expect(() => nioshLift({ ...IDEAL, ...inputs })).toThrow(message)
})
