/*
 * Checks the two separate triggers for debris chutes, the drop and the angle, each on its limit
 * and beyond it, then the inputs that are refused.
 */
import { expect, test } from 'vitest'
import { demolitionChuteSafety } from './demolition'

// Undefined and null both stand for a chute whose angle is not given, which never counts as steep.
// The last case lowers the drop trigger to 5 m, so 5.5 m already needs an enclosed chute.
test.each([
  [6.096, undefined, {}, false, false],
  [6.1, null, {}, true, false],
  [0, 45, {}, false, false],
  [0, 46, {}, false, true],
  [7, 90, {}, true, true],
  [5.5, undefined, { chuteDropTriggerM: 5 }, true, false],
])(
  'debris that falls %s m, a chute at %s degrees, company limits %o',
  (
    dropDistanceM,
    chuteAngleFromHorizontalDeg,
    limits,
    enclosedChuteRequired,
    chuteSectionMustBeFullyEnclosed,
  ) => {
    // The gate has no column of its own, since either of the two requirements brings it along.
    expect(demolitionChuteSafety({ dropDistanceM, chuteAngleFromHorizontalDeg }, limits)).toEqual({
      enclosedChuteRequired,
      chuteSectionMustBeFullyEnclosed,
      requiresControlledDischargeGate: enclosedChuteRequired || chuteSectionMustBeFullyEnclosed,
    })
  },
)

// NaN as an angle gets the range message, whereas NaN as a drop gets the one about finite numbers.
test.each([
  [{ dropDistanceM: NaN }, 'dropDistanceM must be a finite number.'],
  [{ dropDistanceM: -1 }, 'dropDistanceM must be zero or a positive number.'],
  [
    { dropDistanceM: 1, chuteAngleFromHorizontalDeg: 95 },
    'chuteAngleFromHorizontalDeg must be between 0 and 90.',
  ],
  [
    { dropDistanceM: 1, chuteAngleFromHorizontalDeg: NaN },
    'chuteAngleFromHorizontalDeg must be between 0 and 90.',
  ],
])('%o is refused', (inputs, message) => {
  expect(() => demolitionChuteSafety(inputs)).toThrow(message)
})
