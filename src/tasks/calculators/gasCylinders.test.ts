/*
 * Covers two independent topics: the separation of stored cylinders, by distance or by barrier,
 * and the test pressure of hoses. Each case expects just the fields of the topic and the
 * measurements given, so an extra field fails the test. The last table fixes which inputs must
 * come together and where zero is allowed.
 */
import { expect, test } from 'vitest'
import { gasCylinderCompliance } from './gasCylinders'

/**
 * Builds a barrier with both of its measurements, since one without the other is refused.
 */
const barrier = (barrierHeightM: number, barrierFireRatingHours: number) => ({
  barrierPresent: true,
  barrierHeightM,
  barrierFireRatingHours,
})

// Distance and barrier are alternatives: 5 m is too close, yet storage passes with a barrier of
// 1.6 m and 1 hour. The barrier itself needs both properties, with 1.524 m and 0.5 hours just
// enough; 1.5 m or 0.4 hours fails. Where barrierPresent is null, no barrier verdict appears.
test.each([
  [{ oxygenSeparationM: 6.096 }, {}, 6.096, { distanceCompliant: true, storageSeparationCompliant: true }],
  [{ oxygenSeparationM: 5 }, {}, 6.096, { distanceCompliant: false, storageSeparationCompliant: false }],
  [
    { oxygenSeparationM: 5, ...barrier(1.6, 1) },
    {},
    6.096,
    { distanceCompliant: false, barrierCompliant: true, storageSeparationCompliant: true },
  ],
  [barrier(1.524, 0.5), {}, 6.096, { barrierCompliant: true, storageSeparationCompliant: true }],
  [barrier(1.5, 1), {}, 6.096, { barrierCompliant: false, storageSeparationCompliant: false }],
  [barrier(2, 0.4), {}, 6.096, { barrierCompliant: false, storageSeparationCompliant: false }],
  [
    { oxygenSeparationM: 7, barrierPresent: null },
    { gasOxyFuelSeparationM: 8 },
    8,
    { distanceCompliant: false, storageSeparationCompliant: false },
  ],
])('cylinders stored with %o, company limits %o', (inputs, limits, requiredSeparationM, result) => {
  // The required distance is expected even where none was measured, as in the cases with a barrier
  // alone.
  expect(gasCylinderCompliance(inputs, limits)).toEqual({ requiredSeparationM, ...result })
})

// The test pressure is double the normal one but at least 300 psi: 100 gives 300 and not 200, 150
// gives 300 either way, and 200 gives 400.
test.each([
  [100, 300, 20.68428],
  [150, 300, 20.68428],
  [200, 400, 27.57904],
])('a hose for %s psi is tested with %s psi', (hoseNormalPressurePsi, hoseTestPressurePsi, bar) => {
  // Null counts as not given, so these keys must not bring storage verdicts into a result about
  // hoses.
  const nothing = { oxygenSeparationM: null, barrierPresent: null, barrierHeightM: null }
  expect(gasCylinderCompliance({ ...nothing, hoseNormalPressurePsi })).toEqual({
    hoseTestPressurePsi,
    hoseTestPressureBar: expect.closeTo(bar, 9),
  })
})

// A distance or a fire rating may be zero but not negative. A hose pressure must be above zero.
test.each([
  [{ oxygenSeparationM: -1 }, 'oxygenSeparationM must be zero or a positive number.'],
  [
    { barrierPresent: true, barrierHeightM: 2 },
    'barrierHeightM and barrierFireRatingHours are required when barrierPresent is true.',
  ],
  [barrier(2, -1), 'barrierFireRatingHours must be zero or a positive number.'],
  [{ hoseNormalPressurePsi: 0 }, 'hoseNormalPressurePsi must be a positive number.'],
])('%o is refused', (inputs, message) => {
  expect(() => gasCylinderCompliance(inputs)).toThrow(message)
})
