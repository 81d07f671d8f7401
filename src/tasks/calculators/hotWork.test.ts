/*
 * Pins the fire watch decision at and beyond the clearance radius, for openings and contact, and
 * under company limits, and then the refusal of a negative distance.
 */
import { expect, test } from 'vitest'
import { hotWorkFireWatch } from './hotWork'

// The default radius of 10.668 m still counts as inside, and 11 m is outside. At 20 m an opening
// alone asks for a watch but not for moving combustibles, while contact asks for both. A company
// radius of 15 m brings 12 m inside.
test.each([
  [10.668, false, false, {}, 10.668, true, true, 60],
  [11, false, false, {}, 10.668, false, false, 0],
  [20, true, false, {}, 10.668, true, false, 60],
  [20, false, true, {}, 10.668, true, true, 60],
  [12, false, false, { hotWorkClearanceRadiusM: 15 }, 15, true, true, 60],
  [0, false, false, { fireWatchAfterWorkMinutes: 120 }, 10.668, true, true, 120],
])(
  'combustibles %s m away, openings %s, contact %s, company limits %o',
  (distance, openings, contact, limits, clearanceRadiusM, watch, clear, minutes) => {
    const result = hotWorkFireWatch(
      {
        nearestCombustibleDistanceM: distance,
        wallOrFloorOpeningsWithinRadius: openings,
        combustibleConstructionContact: contact,
      },
      limits,
    )
    // The OSHA minutes stay at 30 even where a company limit sets the watch to 120.
    expect(result).toEqual({
      fireWatchRequired: watch,
      combustiblesMustBeRelocatedOrProtected: clear,
      minimumFireWatchDurationAfterWorkMinutes: minutes,
      oshaMinimumFireWatchDurationMinutes: watch ? 30 : 0,
      clearanceRadiusM,
    })
  },
)

test('a distance below nothing is refused', () => {
  const inputs = { wallOrFloorOpeningsWithinRadius: false, combustibleConstructionContact: false }
  expect(() => hotWorkFireWatch({ ...inputs, nearestCombustibleDistanceM: -1 })).toThrow(
    'nearestCombustibleDistanceM must be a non-negative finite number.',
  )
})
