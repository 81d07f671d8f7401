/*
 * Starts from one scaffold that passes and changes a value or a company limit per row, listing
 * just the fields of the result that should differ. Because the merged expectation is compared in
 * full, a change that leaks into another field fails as well. The second table covers refused
 * input by its message.
 */
import { expect, test } from 'vitest'
import { scaffoldCompliance } from './scaffold'

/**
 * 400 is exactly four times 100 and 0.6096 equals the access limit, so a slight change in a row is
 * enough to flip one verdict.
 */
const SCAFFOLD = {
  maxIntendedLoadKg: 100,
  ratedCapacityKg: 400,
  platformHeightAboveLowerLevelM: 3.048,
  accessPointHeightDifferenceM: 0.6096,
}

const COMPLIANT = {
  minimumRequiredCapacityKg: 400,
  capacityCompliant: true,
  fallProtectionRequired: false,
  ladderOrStairAccessRequired: false,
}

// In the third row 123.456 * 4 is 493.824, shown as 493.82. A capacity of 493.823 would pass
// against the shown figure but must fail against the unrounded one.
test.each([
  [{}, {}, {}],
  [{ ratedCapacityKg: 399.99 }, {}, { capacityCompliant: false }],
  [
    { maxIntendedLoadKg: 123.456, ratedCapacityKg: 493.823 },
    {},
    { minimumRequiredCapacityKg: 493.82, capacityCompliant: false },
  ],
  [{ platformHeightAboveLowerLevelM: 3.05 }, {}, { fallProtectionRequired: true }],
  [
    { platformHeightAboveLowerLevelM: 2 },
    { scaffoldFallProtectionTriggerM: 1.8 },
    { fallProtectionRequired: true },
  ],
  [{ accessPointHeightDifferenceM: 0.61 }, {}, { ladderOrStairAccessRequired: true }],
])('%o with company limits %o: %o', (inputs, limits, difference) => {
  expect(scaffoldCompliance({ ...SCAFFOLD, ...inputs }, limits)).toEqual({ ...COMPLIANT, ...difference })
})

// A load of 0 is refused too, but NaN is reported first because finiteness is checked for all four
// inputs before any sign.
test.each([
  [
    { maxIntendedLoadKg: 0, accessPointHeightDifferenceM: NaN },
    'accessPointHeightDifferenceM must be a finite number.',
  ],
  [{ ratedCapacityKg: 0 }, 'ratedCapacityKg must be a positive number.'],
  [{ platformHeightAboveLowerLevelM: -1 }, 'platformHeightAboveLowerLevelM must not be negative.'],
])('%o is refused', (inputs, message) => {
  expect(() => scaffoldCompliance({ ...SCAFFOLD, ...inputs })).toThrow(message)
})
