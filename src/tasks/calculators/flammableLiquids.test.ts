/*
 * Feeds in a few inputs at a time and expects just the fields that belong to them, since toEqual
 * fails on an extra verdict. Amounts and distances lie on their limits or close to them, to show
 * which side the exact value falls on. One case uses a company limit, and the last ones cover
 * refused input.
 */
import { expect, test } from 'vitest'
import { flammableLiquidsCompliance } from './flammableLiquids'

/**
 * 60 gallons of 3.785411784 litres each; the constant for category 4 is 120 of them. They are
 * written out so that the test does not repeat the calculation it checks.
 */
const CABINET_L = 227.12470704
const CATEGORY_4_CABINET_L = 454.24941408

// The same 300 L fails for categories 1 to 3 and passes for category 4. Null and undefined give no
// verdict, but 0 is a measured value and gets one. A category alone gives nothing, as it has no
// amount to judge.
test.each([
  [{ roomOutsideCabinetL: 94.6 }, { roomOutsideCabinetCompliant: true }],
  [{ roomOutsideCabinetL: 94.6352946 }, { roomOutsideCabinetCompliant: true }],
  [{ roomOutsideCabinetL: 95 }, { roomOutsideCabinetCompliant: false }],
  [{ roomTotalL: CABINET_L }, { roomExtinguisherWithin3mOfDoorRequired: false }],
  [{ roomTotalL: 227.2 }, { roomExtinguisherWithin3mOfDoorRequired: true }],
  [
    { largestCabinetL: 300, cabinetCategory: 'CATEGORY_1_3' },
    { cabinetLimitL: CABINET_L, cabinetCompliant: false },
  ],
  [
    { largestCabinetL: 300, cabinetCategory: 'CATEGORY_4' },
    { cabinetLimitL: CATEGORY_4_CABINET_L, cabinetCompliant: true },
  ],
  [{ cabinetsInStorageArea: 3 }, { cabinetCountCompliant: true }],
  [{ cabinetsInStorageArea: 4 }, { cabinetCountCompliant: false }],
  [{ outdoorPileL: 4163.9 }, { outdoorPileCompliant: true }],
  [{ outdoorPileL: 4164 }, { outdoorPileCompliant: false }],
  [{ outdoorPileDistanceToBuildingM: 6.096 }, { outdoorPileDistanceCompliant: true }],
  [{ outdoorPileDistanceToBuildingM: 6 }, { outdoorPileDistanceCompliant: false }],
  [{ transferVolumeL: 18.92705892 }, { transferSeparationRequired: false }],
  [{ transferVolumeL: 19 }, { transferSeparationRequired: true, transferSeparationM: 7.62 }],
  [{ ignitionSourceDistanceM: 15.24 }, { ignitionClearanceM: 15.24, ignitionClearanceCompliant: true }],
  [{ ignitionSourceDistanceM: 15 }, { ignitionClearanceM: 15.24, ignitionClearanceCompliant: false }],
  [{ roomTotalL: null, outdoorPileL: undefined, cabinetCategory: 'CATEGORY_4' }, {}],
  [
    { roomTotalL: 0, cabinetsInStorageArea: 0 },
    { roomExtinguisherWithin3mOfDoorRequired: false, cabinetCountCompliant: true },
  ],
] as const)('%o gives %o', (inputs, result) => {
  expect(flammableLiquidsCompliance(inputs)).toEqual(result)
})

// 16 m would satisfy the law's 15.24 m, so the refusal shows that the limit passed in is used for
// the verdict and not just reported.
test('a company keeps fire further away', () => {
  const limits = { flammableIgnitionClearanceM: 20 }
  expect(flammableLiquidsCompliance({ ignitionSourceDistanceM: 16 }, limits)).toEqual({
    ignitionClearanceM: 20,
    ignitionClearanceCompliant: false,
  })
})

// An amount in a cabinet cannot be judged without its category, so the call throws instead of
// assuming one.
test.each([
  [{ outdoorPileL: -1 }, 'outdoorPileL must be zero or a positive number.'],
  [{ largestCabinetL: 10 }, 'cabinetCategory is required with largestCabinetL.'],
])('%o is refused', (inputs, message) => {
  expect(() => flammableLiquidsCompliance(inputs)).toThrow(message)
})
