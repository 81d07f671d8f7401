/*
 * Pins the required zone, the bracing flag and the verdict, including the null verdict when no
 * zone was established, and then the refused inputs.
 */
import { expect, test } from 'vitest'
import { masonryAccessZone } from './masonry'

// A 3 m wall needs 3 + 1.2192 = 4.2192 m, reported as 4.219. A wall of exactly 2.4384 m does not
// need bracing yet.
test.each([
  [3, 4, 4.219, true, false],
  [2.4384, undefined, 3.658, false, null],
  [2.4384, null, 3.658, false, null],
  // The stored 2.219 m is rounded; the zone itself must reach 2.2192 m.
  [1, 2.219, 2.219, false, false],
  [1, 2.2192, 2.219, false, true],
  // For a computer 2.6 + 1.2192 is a trace more than this.
  [2.6, 3.8192, 3.819, true, true],
])(
  'a wall %s m high with a zone of %s m',
  (wallHeightM, establishedZoneDistanceM, required, bracing, compliant) => {
    expect(masonryAccessZone({ wallHeightM, establishedZoneDistanceM })).toEqual({
      requiredZoneDistanceM: required,
      additionalBracingRequired: bracing,
      compliant,
    })
  },
)

// An infinite zone must be refused, or it would pass as wide enough for whatever wall.
test.each([
  [{ wallHeightM: NaN }, 'wallHeightM must be a finite number.'],
  [{ wallHeightM: 0 }, 'wallHeightM must be a positive number.'],
  [
    { wallHeightM: 1, establishedZoneDistanceM: Infinity },
    'establishedZoneDistanceM must be a finite number.',
  ],
])('%o is refused', (inputs, message) => {
  expect(() => masonryAccessZone(inputs)).toThrow(message)
})
