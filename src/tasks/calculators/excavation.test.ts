/*
 * Checks the six excavation calculations on their limits and just beside them, under the law's
 * values and under company limits. Where a result carries a note, a pattern matches its telling
 * parts, so each branch is recognised by its text as well as by its code. Refused inputs are
 * covered for volume, slope and spoil distance.
 */
import { expect, test } from 'vitest'
import {
  atmosphere,
  egress,
  maxSlope,
  protectiveSystem,
  spoilSetback,
  volume,
  type SoilType,
} from './excavation'

// Worked through: 10 x 2 x 3 = 60 for the volume, 10 x 2 = 20 for the floor and 2 x 3 x (10 + 2) =
// 72 for the walls.
test('volume is that of the undisturbed ground, with floor and four walls', () => {
  expect(volume({ lengthM: 10, widthM: 2, depthM: 3 })).toEqual({
    bankVolumeM3: 60,
    floorAreaM2: 20,
    wallAreaM2: 72,
  })
  // Two inputs are bad under the same rule, so the first in order, widthM, is the one named.
  expect(() => volume({ lengthM: 1, widthM: 0, depthM: NaN })).toThrow(
    /^widthM must be a positive, finite number\.$/,
  )
})

const LAW = /^Below the 1\.5 m \(5 ft\) threshold\. A competent person may still/
/**
 * Differs from LAW in naming the company's own threshold, which tells a reader that a stricter
 * value was applied.
 */
const POLICY = /^Below the governing 1\.2 m threshold \(a policy stricter than OSHA's 1\.5 m\)\. A competent/
const ROCK = /^Excavation is made entirely in stable rock - .* not assumed by this calculator\.$/
const STANDARD = /\(sloping, benching, shoring, or shield\/trench box\) is required \(1926\.652\(a\)\)\.$/
const ENGINEER = /^At or beyond 6\.1 m \(20 ft\): .* registered professional engineer/

// 1.5 m and 6.1 m both belong to the deeper side. Stable rock wins even at 8 m, and a company
// limit of 1.2 m makes 1.3 m need protection that the law would not yet ask for.
test.each([
  [1.49, false, undefined, 'NOT_REQUIRED_BELOW_THRESHOLD', LAW],
  [1.5, false, undefined, 'REQUIRED_STANDARD_DESIGN', STANDARD],
  [6.09, false, undefined, 'REQUIRED_STANDARD_DESIGN', STANDARD],
  [6.1, false, undefined, 'REQUIRED_ENGINEER_DESIGN', ENGINEER],
  [8, true, undefined, 'NOT_REQUIRED_BELOW_THRESHOLD', ROCK],
  [1.1, false, 1.2, 'NOT_REQUIRED_BELOW_THRESHOLD', POLICY],
  [1.3, false, 1.2, 'REQUIRED_STANDARD_DESIGN', STANDARD],
])(
  'a trench %s m deep (stable rock: %s, company limit: %s m): %s',
  (depthM, madeEntirelyInStableRock, protectiveSystemDepthM, requirement, notes) => {
    // An undefined limit is passed on purpose here: destructuring then falls back to the law's
    // value, just as if the key were absent.
    const result = protectiveSystem({ depthM, madeEntirelyInStableRock }, { protectiveSystemDepthM })
    expect(result).toEqual({
      depthM,
      requirement,
      madeEntirelyInStableRock,
      notes: expect.stringMatching(notes),
    })
  },
)

// At 1.22 m the two rules part: a way out is already required, while tests of the atmosphere start
// above that depth. The limits go to egress alone, as atmosphere takes none.
test.each([
  [1.2, {}, false, null, false],
  [1.22, {}, true, 7.62, false],
  [1.23, {}, true, 7.62, true],
  [1.1, { egressDepthTriggerM: 1, egressMaxTravelM: 6 }, true, 6, false],
])(
  'a trench %s m deep with company limits %o: way out %s within %s m, atmosphere tested %s',
  (depthM, limits, egressRequired, maxLateralTravelM, depthTriggersEvaluation) => {
    expect(egress({ depthM }, limits)).toEqual({ depthM, egressRequired, maxLateralTravelM })
    expect(atmosphere({ depthM })).toEqual({ depthM, depthTriggersEvaluation })
  },
)

// 29 CFR 1926 Subpart P, Appendix B, Table B-1 gives ratio and angle for each type.
test.each([
  ['A', 0.75, 53],
  ['B', 1, 45],
  ['C', 1.5, 34],
] as const)('soil type %s may stand at %s:1, %s degrees', (soilType, maxSlopeRatioHtoV, maxSlopeDegrees) => {
  expect(maxSlope({ soilType })).toEqual({ soilType, maxSlopeRatioHtoV, maxSlopeDegrees })
})

// toString is a name that plain objects inherit, so a simple lookup or the in operator would find
// it. Only a test for own keys refuses it.
test('a soil type that nobody knows has no slope', () => {
  expect(() => maxSlope({ soilType: 'toString' as SoilType })).toThrow(
    'Unknown soil type "toString" - must be one of A, B, C (OSHA Appendix A classification).',
  )
})

// The minimum is part of the result, so the company case shows 1 m as required and not the law's
// 0.61 m.
test.each([
  [0.5, {}, 0.61, false],
  [0.61, {}, 0.61, true],
  [0.9, { spoilSetbackMinM: 1 }, 1, false],
])(
  'spoil %s m from the edge with company limits %o',
  (actualSetbackM, limits, minimumRequiredM, compliant) => {
    expect(spoilSetback({ actualSetbackM }, limits)).toEqual({ actualSetbackM, minimumRequiredM, compliant })
  },
)

test('a distance that cannot be measured is refused', () => {
  expect(() => spoilSetback({ actualSetbackM: -0.1 })).toThrow('actualSetbackM must be a finite number >= 0.')
})
