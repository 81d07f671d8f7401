/*
 * Checks that each measurement of a tool setup yields its own verdict and that one not given
 * yields none. The rows sit on and next to each limit, because some limits may be reached and
 * others may not.
 */
import { expect, test } from 'vitest'
import { toolSetupCompliance } from './tools'

// Cleaning air must stay below 30, so 30 fails; a nailer needs its device above 100, a spray gun
// from 1000 on. Null counts as not given, and the spindle answer alone produces an empty result.
test.each([
  [{ cleaningAirPressurePsi: 29.9 }, { cleaningAirCompliant: true }],
  [{ cleaningAirPressurePsi: 30 }, { cleaningAirCompliant: false }],
  [{ nailerPressurePsi: 100 }, { nailerMuzzleSafetyDeviceRequired: false }],
  [{ nailerPressurePsi: 100.1 }, { nailerMuzzleSafetyDeviceRequired: true }],
  [{ airHoseInsideDiameterMm: 12.7 }, { hoseFailureSafetyDeviceRequired: false }],
  [{ airHoseInsideDiameterMm: 12.8 }, { hoseFailureSafetyDeviceRequired: true }],
  [{ sprayGunPressurePsi: 999 }, { sprayGunSafetyDeviceRequired: false }],
  [{ sprayGunPressurePsi: 1000 }, { sprayGunSafetyDeviceRequired: true }],
  [{ wheelExposureDeg: 90 }, { maxWheelExposureDeg: 90, wheelExposureCompliant: true }],
  [{ wheelExposureDeg: 91 }, { maxWheelExposureDeg: 90, wheelExposureCompliant: false }],
  [
    { wheelExposureDeg: 125, contactBelowSpindlePlane: true },
    { maxWheelExposureDeg: 125, wheelExposureCompliant: true },
  ],
  [
    { wheelExposureDeg: 126, contactBelowSpindlePlane: true },
    { maxWheelExposureDeg: 125, wheelExposureCompliant: false },
  ],
  [{ workRestGapMm: 3.175 }, { maxWorkRestGapMm: 3.175, workRestCompliant: true }],
  [
    { workRestGapMm: 3.2, wheelExposureDeg: null, contactBelowSpindlePlane: null },
    { maxWorkRestGapMm: 3.175, workRestCompliant: false },
  ],
  [{ contactBelowSpindlePlane: true }, {}],
])('%o gives %o', (inputs, result) => {
  expect(toolSetupCompliance(inputs)).toEqual(result)
})

test('the first measurement that cannot be is refused', () => {
  // The input names workRestGapMm first, yet the spray gun is reported, as it comes earlier in the
  // table of judges.
  expect(() => toolSetupCompliance({ workRestGapMm: -1, sprayGunPressurePsi: Infinity })).toThrow(
    'sprayGunPressurePsi must be zero or a positive number.',
  )
})
