/*
 * Covers the height from which fall protection is needed and the clearance a falling worker needs.
 * The clearance rows start from a fall that passes and state just what changes in the result. They
 * separate the three ways to fail: too little room, too long a free fall and too much
 * deceleration.
 */
import { expect, test } from 'vitest'
import { fallClearance, fallProtectionTrigger } from './workingAtHeight'

// 1.8 lies just under the 1.8288 trigger and needs nothing, while the trigger height itself does.
// With a company trigger of 1.5, 1.6 is enough.
test.each([
  [1.8, {}, 1.8288, false],
  [1.8288, {}, 1.8288, true],
  [0, {}, 1.8288, false],
  [1.6, { fallProtectionTriggerM: 1.5 }, 1.5, true],
])('%s m up with company limits %o', (workingHeightM, limits, triggerM, fallProtectionRequired) => {
  const result = fallProtectionTrigger({ workingHeightM }, limits)
  expect(result).toEqual({ workingHeightM, triggerM, fallProtectionRequired })
})

/**
 * 1.8 + 1.0668 + 1.8 + 0.3 + 0.6 = 5.5668, shown as 5.57, which leaves 0.4332 of the 6 m, shown as
 * 0.43. Deceleration sits exactly on its limit and must still pass.
 */
const FALL = {
  freeFallDistanceM: 1.8,
  decelerationDistanceM: 1.0668,
  workerHeightM: 1.8,
  dRingAndHarnessStretchM: 0.3,
  safetyFactorM: 0.6,
  availableClearanceM: 6,
}

const COMPLIANT = {
  requiredClearanceM: 5.57,
  compliant: true,
  marginM: 0.43,
  freeFallExceedsOshaLimit: false,
  decelerationDistanceExceedsOshaLimit: false,
  freeFallLimitM: 1.8288,
  decelerationLimitM: 1.0668,
}

// A free fall of 2 leaves 0.23 to spare and still fails, so room alone is not enough. In the last
// row the parts add up to 4.3 with a floating-point trace on top, which must not turn the verdict;
// closeTo also accepts a margin of -0, which a plain 0 would not match.
test.each([
  ['a worker who stops above the ground', {}, {}, {}],
  [
    'a free fall that is too long, with room to spare',
    { freeFallDistanceM: 2 },
    {},
    { requiredClearanceM: 5.77, marginM: 0.23, freeFallExceedsOshaLimit: true, compliant: false },
  ],
  [
    'a free fall of exactly the limit',
    { freeFallDistanceM: 1.8288 },
    {},
    { requiredClearanceM: 5.6, marginM: 0.4 },
  ],
  [
    'a company that allows less deceleration',
    {},
    { maxDecelerationDistanceM: 1 },
    { decelerationLimitM: 1, decelerationDistanceExceedsOshaLimit: true, compliant: false },
  ],
  [
    'a company that allows less free fall',
    {},
    { maxFreeFallM: 1.2 },
    { freeFallLimitM: 1.2, freeFallExceedsOshaLimit: true, compliant: false },
  ],
  ['ground that is too near', { availableClearanceM: 5.5 }, {}, { marginM: -0.07, compliant: false }],
  [
    'clearance that is just enough, although the computed sum is a trace more',
    {
      freeFallDistanceM: 1.2,
      decelerationDistanceM: 0.9,
      workerHeightM: 1.5,
      dRingAndHarnessStretchM: 0.2,
      safetyFactorM: 0.5,
      availableClearanceM: 4.3,
    },
    {},
    { requiredClearanceM: 4.3, marginM: expect.closeTo(0) },
  ],
])('%s', (_, inputs, limits, difference) => {
  expect(fallClearance({ ...FALL, ...inputs }, limits)).toEqual({ ...COMPLIANT, ...difference })
})

// The negative deceleration is expected ahead of the infinite clearance, so both rules are applied
// to one field before the next is looked at.
test.each([
  [
    { availableClearanceM: Infinity, decelerationDistanceM: -1 },
    'decelerationDistanceM must not be negative.',
  ],
  [{ safetyFactorM: NaN }, 'safetyFactorM must be a finite number.'],
  [{ workerHeightM: 0 }, 'workerHeightM must be a positive number.'],
])('%o is refused', (inputs, message) => {
  expect(() => fallClearance({ ...FALL, ...inputs })).toThrow(message)
})
