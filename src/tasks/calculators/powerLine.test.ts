/*
 * Pins the clearance and planning distance for every voltage band, the answer above the table's
 * end, the two verdicts on a planned approach, and the refused inputs.
 */
import { expect, test } from 'vitest'
import { powerLineClearance } from './powerLine'

// 29 CFR 1926.1408, Table A, at both ends of each band.
test.each([
  [0.4, 10, 20],
  [50, 10, 20],
  [50.5, 15, 20],
  [200, 15, 20],
  [201, 20, 20],
  [350, 20, 20],
  [351, 25, 50],
  [500, 25, 50],
  [501, 35, 50],
  [750, 35, 50],
  [751, 45, 50],
  [1000, 45, 50],
])('%s kV: %s ft of clearance, planning from %s ft on', (voltageKv, clearanceFt, triggerFt) => {
  // With a null approach the result holds distances only; a verdict key with a value would fail
  // this comparison.
  expect(powerLineClearance({ voltageKv, plannedClosestApproachM: null })).toEqual({
    requiresUtilityOrEngineerDetermination: false,
    tableAClearanceFt: clearanceFt,
    tableAClearanceM: expect.closeTo(clearanceFt * 0.3048, 9),
    planningTriggerFt: triggerFt,
    planningTriggerM: expect.closeTo(triggerFt * 0.3048, 9),
  })
})

test('above 1,000 kV the utility or an engineer decides, and nothing else is said', () => {
  // Even an approach of 30 m gets no verdict here, since there is no clearance to compare it with.
  expect(powerLineClearance({ voltageKv: 1000.5, plannedClosestApproachM: 30 })).toEqual({
    requiresUtilityOrEngineerDetermination: true,
  })
})

// At 100 kV an approach of 6.096 m, or 20 ft, is not within the default trigger, but 6 m is. At 50
// kV exactly 10 ft is enough clearance and 3 m is not. In the last row the company limit of 20 m
// has no effect, because above 350 kV the trigger is fixed at 50 ft, or 15.24 m.
test.each([
  [100, 6.096, {}, false, true],
  [100, 6, {}, true, true],
  [50, 3.048, {}, true, true],
  [50, 3, {}, true, false],
  // For a computer 45 ft are a trace more than this.
  [1000, 13.716, {}, true, true],
  [100, 7, { powerLinePlanningTriggerM: 7.62 }, true, true],
  [351, 15.24, { powerLinePlanningTriggerM: 20 }, false, true],
])(
  '%s kV approached to %s m with company limits %o',
  (voltageKv, plannedClosestApproachM, limits, withinPlanningTrigger, clearanceCompliant) => {
    expect(powerLineClearance({ voltageKv, plannedClosestApproachM }, limits)).toMatchObject({
      withinPlanningTrigger,
      clearanceCompliant,
    })
  },
)

test.each([
  [{ voltageKv: 0 }, 'voltageKv must be a positive number.'],
  [
    { voltageKv: 1, plannedClosestApproachM: -1 },
    'plannedClosestApproachM must be zero or a positive number.',
  ],
])('%o is refused', (inputs, message) => {
  expect(() => powerLineClearance(inputs)).toThrow(message)
})
