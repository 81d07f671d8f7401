/*
 * Pins the sling calculation in three ways: full results for chosen lifts, agreement with
 * published chain loads, and the messages for refused inputs. The first table also covers a
 * missing capacity, the angle limit and a company limit on the angle.
 */
import { expect, test } from 'vitest'
import { slingTension } from './lifting'

// For 1000 kg on two legs at 60 degrees, each leg bears 1000 / (2 × 0.866) = 577.35 kg, and five
// times that is 2886.75. Without a rated capacity the verdict is null, not false. Approval and
// compliance are separate: at 25 degrees a strong enough sling still needs the engineer.
test.each([
  [1000, 2, 60, undefined, {}, 577.35, false, null, 2886.75],
  [1000, 2, 60, 500, {}, 577.35, false, false, 2886.75],
  [2000, 2, 25, 3000, {}, 2366.2, true, true, 11831.01],
  [900, 3, 90, null, {}, 300, false, null, 1500],
  // A fourth leg may hang slack, so the others must bear its share.
  [900, 4, 90, 299, {}, 300, false, false, 1500],
  // For a computer the sine of 30 degrees is a trace less than a half.
  [1000, 2, 30, 1000, {}, 1000, false, true, 5000],
  [100, 1, 20, 292.38, {}, 292.38, true, true, 1461.9],
  [1000, 2, 40, undefined, { minSlingAngleDeg: 45 }, 777.86, true, null, 3889.31],
])(
  '%s kg on %s legs at %s degrees, each rated %s kg, company limits %o',
  (
    loadKg,
    legs,
    legAngleFromHorizontalDeg,
    ratedCapacityPerLegKg,
    limits,
    tension,
    approval,
    compliant,
    minimum,
  ) => {
    const inputs = { loadKg, legs, legAngleFromHorizontalDeg, ratedCapacityPerLegKg }
    expect(slingTension(inputs, limits)).toEqual({
      tensionPerLegKg: tension,
      requiresEngineeringApproval: approval,
      compliant,
      minimumRecommendedCapacityPerLegKg: minimum,
    })
  },
)

// 29 CFR 1910.184, Table N-184-1: a quarter-inch alloy chain is rated 3,250 lb. The table rounds to 50 lb.
test.each([
  [2, 60, 5650],
  [2, 45, 4550],
  [2, 30, 3250],
  [3, 60, 8400],
  [3, 45, 6800],
  [3, 30, 4900],
  [4, 60, 8400],
  [4, 45, 6800],
  [4, 30, 4900],
])('%s legs at %s degrees carry the published %s lb', (legs, legAngleFromHorizontalDeg, loadKg) => {
  // Pounds can stand in for kilograms because only the ratio of rating to tension is used. Two
  // legs at 60 degrees with 5650 lb give about 3262 lb a leg, which scales back to about 5629 lb,
  // some 21 lb from the table.
  const { tensionPerLegKg } = slingTension({ loadKg, legs, legAngleFromHorizontalDeg })
  expect(Math.abs(loadKg * (3250 / tensionPerLegKg) - loadKg)).toBeLessThan(100)
})

// Each case overrides a valid lift. The first two also fix the order of the checks: finite numbers
// first, then the load, then the legs.
test.each([
  [{ legs: NaN, loadKg: 0 }, 'legs must be a finite number.'],
  [{ loadKg: 0, legs: 0 }, 'loadKg must be a positive number.'],
  [{ legs: 2.5 }, 'legs must be a positive integer.'],
  [{ legAngleFromHorizontalDeg: 0 }, 'legAngleFromHorizontalDeg must be greater than 0 and at most 90.'],
  [{ legAngleFromHorizontalDeg: 91 }, 'legAngleFromHorizontalDeg must be greater than 0 and at most 90.'],
])('%o is refused', (inputs, message) => {
  expect(() => slingTension({ loadKg: 1, legs: 1, legAngleFromHorizontalDeg: 90, ...inputs })).toThrow(
    message,
  )
})
