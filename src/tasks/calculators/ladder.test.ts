/*
 * Pins the judgements of base, landing and load one at a time by giving only the inputs each
 * needs, then the cases with missing or refused inputs. The results are compared whole, so a
 * judgement that ran without its inputs would fail the test.
 */
import { expect, test } from 'vitest'
import { ladderSetupCompliance } from './ladder'

test.each([
  [4, 1, 1, 75.52, true],
  [4, 1.2, 1, 72.54, false],
  [4, 0.9, 1, 77, true],
  [4.5, 1, 1.125, 77.16, true],
  [4.53, 1, 1.1325, 77.25, false],
  // For a computer these ratios are a trace more than 4.5 and a trace less than 3.5.
  [2.7, 0.6, 0.675, 77.16, true],
  [1.4, 0.4, 0.35, 73.4, true],
  [1, 1, 0.25, 0, false],
])('a ladder of %s m with its foot %s m out', (workingLengthM, baseDistanceM, required, angle, compliant) => {
  expect(ladderSetupCompliance({ workingLengthM, baseDistanceM })).toEqual({
    requiredBaseDistanceM: required,
    actualAngleFromHorizontalDeg: expect.closeTo(angle, 1),
    baseSetupCompliant: compliant,
  })
})

test.each([
  [0.9, {}, false],
  [0.9144, {}, true],
  [0.95, { ladderLandingExtensionM: 1 }, false],
])('side rails %s m above the landing, company limits %o', (landingExtensionM, limits, compliant) => {
  const result = ladderSetupCompliance({ landingExtensionM, workingLengthM: 4 }, limits)
  expect(result).toEqual({ landingExtensionCompliant: compliant })
})

// 350 kg falls short of 4 times 100 kg but covers 3.3 times 100 kg. A null type is judged with the
// multiplier of 4.
test.each([
  [350, 100, false, 4, 400, false],
  [350, 100, true, 3.3, 330, true],
  [400, 100, null, 4, 400, true],
  // For a computer 3.3 times 69.9 is a trace more than this.
  [230.67, 69.9, true, 3.3, 230.67, true],
])(
  'a ladder that sustains %s kg under %s kg, Type 1A %s',
  (ratedCapacityKg, maxIntendedLoadKg, isExtraHeavyDutyType1A, multiplier, minimum, compliant) => {
    expect(ladderSetupCompliance({ ratedCapacityKg, maxIntendedLoadKg, isExtraHeavyDutyType1A })).toEqual({
      requiredLoadMultiplier: multiplier,
      minimumRequiredCapacityKg: expect.closeTo(minimum, 9),
      loadCapacityCompliant: compliant,
    })
  },
)

test('what was not measured is not judged', () => {
  const nothing = { workingLengthM: null, baseDistanceM: null, ratedCapacityKg: 100, maxIntendedLoadKg: null }
  expect(ladderSetupCompliance({ ...nothing, isExtraHeavyDutyType1A: true })).toEqual({})
})

// The second case pairs a zero length with a NaN base to show that both are tested for being
// finite before either is tested for its sign.
test.each([
  [
    { workingLengthM: 3, baseDistanceM: 3.1 },
    'baseDistanceM cannot exceed workingLengthM (not a valid ladder triangle).',
  ],
  [{ workingLengthM: 0, baseDistanceM: NaN }, 'baseDistanceM must be a finite number.'],
  [{ landingExtensionM: -1 }, 'landingExtensionM must be zero or a positive number.'],
  [{ ratedCapacityKg: 0, maxIntendedLoadKg: 0 }, 'ratedCapacityKg must be a positive number.'],
])('%o is refused', (inputs, message) => {
  expect(() => ladderSetupCompliance(inputs)).toThrow(message)
})
