/*
 * Runs the calculators through their entries in `CALCULATORS` and compares status, numbers,
 * warnings and badge with stated expectations. Tables cover valid runs, published figures and
 * refusals; further tests cover assumed values, the centre of gravity and unit conversion, the
 * last two by calling their functions directly. Fixtures such as `PIPE` and `CRANE` are complete
 * inputs that a case overrides by spreading, so a case shows only what differs. Changing a fixture
 * therefore shifts the expected numbers of many cases.
 */
import { expect, test } from 'vitest'
import { calculateCentreOfGravity } from './centreOfGravity'
import { CALCULATORS, type CalculatorKey } from './calculators'
import { resultBadge } from './resultBadge'
import type { DataState } from './statedValues'
import { convertUnit } from './units'

/**
 * A bare number counts as KNOWN, while a pair states its data state as well. Strings are texts and
 * choices.
 */
type Given = Record<string, number | string | [number, DataState]>

/** Runs a calculator as its page does. */
function calculate(key: CalculatorKey, given: Given) {
  // Only strings become raw fields, since numbers reach a calculator through the reader below. A
  // number overridden with '' therefore reads as MISSING, which is how cases take a value out of a
  // fixture.
  const texts = Object.fromEntries(Object.entries(given).filter(([, value]) => typeof value === 'string'))
  return CALCULATORS[key].run(texts as Record<string, string>, (field) => {
    const value = given[field]
    if (Array.isArray(value)) return { value: value[0], state: value[1] }
    return typeof value === 'number' ? { value, state: 'KNOWN' } : { value: null, state: 'MISSING' }
  })
}

/**
 * The bore is 114.3 − 2 × 6.02 = 102.26 mm, which leaves 2047.833 mm² of metal. Times 7850 kg/m³
 * that is 16.0755 kg per metre, 96.453 kg for a piece of 6 m and 192.9059 kg for two.
 */
const PIPE = {
  outsideDiameterMm: 114.3,
  wallThicknessMm: 6.02,
  lengthM: 6,
  densityKgM3: 7850,
  densitySource: 'EN 10216',
  quantity: 2,
}
/**
 * Without a `shape` it is calculated as a plate: 2 × 1 × 0.01 = 0.02 m³, or 157 kg, and 471 kg for
 * three. Other shapes spread it for density and quantity; measures they do not need may stay, as
 * the sphere shows.
 */
const PLATE = { length: 2, width: 1, thickness: 0.01, densityKgM3: 7850, densitySource: 'table', quantity: 3 }
/**
 * Two legs at 60° carry 1000 / (2 × sin 60°) = 577.35 kg each. The lower of the two WLLs counts,
 * so the utilization is 577.35 / 800 = 0.7217. It gives no minimum angle, so a valid run on it
 * either adds one or expects the warning about it.
 */
const SLING = {
  loadMassKg: 1000,
  angleConvention: 'FROM_HORIZONTAL',
  distribution: 'EQUAL',
  legsCarrying: 2,
  angleDeg: 60,
  slingWllKg: 1000,
  hardwareWllKg: 800,
  method: 'EN 13414',
}
/**
 * The horizontal pulls of the legs must cancel out, so the steeper leg carries more: 732.051 kg at
 * 60° against about 517.6 kg at 45°. The expected tension is the higher one.
 */
const TWO_LEGS = { ...SLING, distribution: 'TWO_LEG_STATICS', angle1Deg: 45, angle2Deg: 60 }
/**
 * The gross load is 7000 + 300 + 200 = 7500 kg, which is 0.75 of the rated capacity. Cases at a
 * limit change these parts.
 */
const CRANE = {
  craneModel: 'LTM 1050',
  configuration: '9 t',
  loadChartReference: 'A',
  loadChartRevision: '3',
  radiusM: 10,
  ratedCapacityKg: 10_000,
  loadMassKg: 7000,
  riggingMassKg: 300,
  hookBlockMassKg: 200,
}
/**
 * 36 km/h is exactly 10 m/s, and the limit has no unit here, so it is read as m/s. The wind thus
 * stands precisely at its limit, which is still within it.
 */
const WIND = { measured: 36, unit: 'km/h', limit: 10, limitSource: 'crane manual' }

// The last entry of a case is the one warning it may give; without it there must be none. The
// cases at a limit guard against rounding: 90 − 58.2 comes out slightly below 31.8 in binary
// floating point, yet legs at that angle must still pass. The neighbouring cases just above a
// limit make sure that the tolerance for this stays small.
test.each<[string, CalculatorKey, Given, object, string?]>([
  [
    'a pipe',
    'pipe',
    PIPE,
    {
      idMm: 102.26,
      wallMm: 6.02,
      metalAreaMm2: 2047.833,
      massPerMetreKg: 16.0755,
      massPerPieceKg: 96.453,
      totalMassKg: 192.9059,
    },
  ],
  ['a pipe whose bore agrees', 'pipe', { ...PIPE, insideDiameterMm: 102.26 }, { totalMassKg: 192.9059 }],
  [
    'a plate',
    'material-weight',
    PLATE,
    {
      volumePerItemM3: 0.02,
      massPerItemKg: 157,
      totalMassKg: 471,
      massPerAreaKgM2: 78.5,
      totalWeightKN: 4.6189,
    },
  ],
  [
    'a sphere',
    'material-weight',
    { ...PLATE, shape: 'SPHERE', diameter: 0.5 },
    { volumePerItemM3: 0.065449847 },
  ],
  ...Object.entries<[Given, number]>({
    SOLID_CYLINDER: [{ diameter: 2, length: 3 }, 9.424778],
    HOLLOW_CYLINDER: [{ outerDiameter: 3, innerDiameter: 1, length: 2 }, 12.566371],
    HEMISPHERE: [{ diameter: 2 }, 2.094395],
    CONE: [{ diameter: 2, height: 9 }, 9.424778],
    TRUNCATED_CONE: [{ diameter1: 2, diameter2: 4, height: 3 }, 21.991149],
  }).map(([shape, [size, volume]]): [string, CalculatorKey, Given, object] => [
    `a ${shape}`,
    'material-weight',
    { ...PLATE, ...size, shape },
    { volumePerItemM3: expect.closeTo(volume, 6) },
  ]),
  [
    'a tank',
    'tank-volume',
    { diameterM: 2, heightM: 3, fillLevelM: 1.5 },
    { geometricVolumeM3: 9.424778, operatingVolumeL: 4712.389 },
  ],
  [
    'a beam',
    'load-distribution',
    { loadKg: 1000, spanM: 4, distanceFromAM: 1 },
    { reactionAKg: 750, reactionBKg: 250 },
  ],
  [
    'two equal legs',
    'sling-tension',
    SLING,
    { maxLegTensionKg: 577.35, availableWllKg: 800, utilization: 0.7217, check: 'PASS' },
    'no minimum sling angle was given; check the governing method',
  ],
  [
    'the same from the vertical',
    'sling-tension',
    { ...SLING, angleConvention: 'FROM_VERTICAL', angleDeg: 30, minAngleFromHorizontalDeg: 60 },
    { maxLegTensionKg: 577.35 },
  ],
  [
    'one leg',
    'sling-tension',
    { ...SLING, loadMassKg: 800, legsCarrying: 1, angleDeg: 90, minAngleFromHorizontalDeg: 30 },
    { maxLegTensionKg: 800, check: 'PASS' },
  ],
  [
    'two unequal legs',
    'sling-tension',
    { ...TWO_LEGS, minAngleFromHorizontalDeg: 30 },
    { maxLegTensionKg: 732.051 },
  ],
  [
    'a crane',
    'crane-capacity',
    CRANE,
    { grossLoadKg: 7500, utilization: 0.75, remainingCapacityKg: 2500, check: 'PASS' },
  ],
  [
    'a crane that is overloaded',
    'crane-capacity',
    { ...CRANE, ratedCapacityKg: 6000 },
    { remainingCapacityKg: -1500, check: 'FAIL' },
    'the gross load exceeds the rated capacity at this radius and configuration',
  ],
  [
    'a crane exactly at its capacity',
    'crane-capacity',
    { ...CRANE, loadMassKg: 9999.7, riggingMassKg: 0.1, hookBlockMassKg: 0.2 },
    { grossLoadKg: 10_000, utilization: 1, check: 'PASS' },
  ],
  [
    'a crane a little above it',
    'crane-capacity',
    { ...CRANE, loadMassKg: 9510 },
    { grossLoadKg: 10_010, check: 'FAIL' },
    'the gross load exceeds the rated capacity at this radius and configuration',
  ],
  [
    'flat legs exactly at their limit',
    'sling-tension',
    { ...SLING, loadMassKg: 800, angleDeg: 30, minAngleFromHorizontalDeg: 30 },
    { maxLegTensionKg: 800, utilization: 1, check: 'PASS' },
  ],
  [
    'flat legs a little above it',
    'sling-tension',
    { ...SLING, loadMassKg: 801, angleDeg: 30, minAngleFromHorizontalDeg: 30 },
    { maxLegTensionKg: 801, check: 'FAIL' },
    'the highest leg tension exceeds the lower of the sling and hardware WLL',
  ],
  [
    'legs exactly as flat as they may be',
    'sling-tension',
    {
      ...SLING,
      loadMassKg: 800,
      angleConvention: 'FROM_VERTICAL',
      angleDeg: 58.2,
      minAngleFromHorizontalDeg: 31.8,
    },
    { maxLegTensionKg: 759.077, check: 'PASS' },
  ],
  [
    'a crane exactly at the threshold for a review',
    'crane-capacity',
    { ...CRANE, loadMassKg: 6999.7, riggingMassKg: 0.1, hookBlockMassKg: 0.2, reviewAboveUtilization: 0.7 },
    { utilization: 0.7, check: 'PASS' },
  ],
  ['a radius in plan', 'working-radius', { dxM: -6, dyM: 8 }, { radiusM: 10 }],
  [
    'a boom',
    'working-radius',
    { mode: 'BOOM', boomLengthM: 30, boomAngleFromHorizontalDeg: 60, pivotOffsetM: 1.5 },
    { radiusM: 16.5, tipHeightAboveFootM: 25.9808 },
  ],
  [
    'a wind exactly at its limit',
    'wind',
    WIND,
    { 'm/s': 10, mph: 22.369, knot: 19.438, limitMs: 10, check: 'WITHIN_LIMIT' },
  ],
  [
    'the same wind in two units',
    'wind',
    { ...WIND, measured: 9, unit: 'knot', limit: 16.668, limitUnit: 'km/h' },
    { 'm/s': 4.63, limitMs: 4.63, check: 'WITHIN_LIMIT' },
  ],
  [
    'a wind above it',
    'wind',
    { ...WIND, limit: 9.8 },
    { limitMs: 9.8, check: 'ABOVE_LIMIT' },
    'the measured wind is above the stated limit',
  ],
  [
    'a load within its WLL',
    'wll-check',
    { requiredKg: 800, availableKg: 1000, source: 'tag' },
    { check: 'PASS', utilization: 0.8, marginKg: 200 },
  ],
  [
    'a load exactly at its WLL',
    'wll-check',
    { requiredKg: 1000, availableKg: 1000, source: 'tag' },
    { check: 'PASS', utilization: 1, marginKg: 0 },
  ],
  [
    'a load above it',
    'wll-check',
    { requiredKg: 1001, availableKg: 1000, source: 'tag' },
    { check: 'FAIL', utilization: 1.001, marginKg: -1 },
  ],
])('%s', (_, key, given, outputs, warning) => {
  const record = calculate(key, given)
  const { status, result, warnings, reviewRequired } = record
  // An overload is VALID too: the status says that the calculation could be made, and `check`
  // holds the verdict on the load.
  expect(status).toBe('VALID')
  // Matches a part of the result, so a case names only the outputs it is about.
  expect(result).toMatchObject(outputs)
  expect(warnings).toEqual(warning ? [warning] : [])
  // FAIL and ABOVE_LIMIT match, PASS and WITHIN_LIMIT do not. A result without a `check` becomes
  // the text "undefined", which does not match either, so no review is expected for it.
  const isTooMuch = /FAIL|ABOVE/.test(String(result!.check))
  expect(reviewRequired).toBe(isTooMuch)
  expect(resultBadge(record)).toBe(isTooMuch ? 'REJECTED' : 'VALID')
})

/**
 * Lacks diameter and wall, which the cases add from the pipe tables.
 */
const PIPE_BY_TABLE = { lengthM: 1, densityKgM3: 7850, densitySource: 'ASME B36.10M', quantity: 1 }
// Chain of 13 mm, grade 8, of which one leg carries 5300 kg. Of four legs three are counted on.
const CHAIN_SLING = {
  ...SLING,
  angleConvention: 'FROM_VERTICAL',
  angleDeg: 45,
  slingWllKg: 5300,
  hardwareWllKg: 5300,
  minAngleFromHorizontalDeg: 30,
  method: 'EN 818-4',
}

// The chain cases sit closely around the limit. Two legs at 45° with 7450 kg carry about 5268 kg
// each, below 5300, but with 7600 kg about 5374 kg. Three legs carry about 5280 kg at 11,200 kg
// and 5327 kg at 11,300 kg. For the vessel, support A takes 40,000 × (20 − 8) / 20 = 24,000 kg.
// Pipe masses are published to two decimals, so a difference below 0.005 is accepted.
test.each<[string, CalculatorKey, Given, object]>([
  [
    'a 2 inch pipe, schedule 80: 7.48 kg/m',
    'pipe',
    { ...PIPE_BY_TABLE, outsideDiameterMm: 60.3, wallThicknessMm: 5.54 },
    { massPerMetreKg: expect.closeTo(7.48, 2) },
  ],
  [
    'a 6 inch pipe, schedule 40: 28.26 kg/m',
    'pipe',
    { ...PIPE_BY_TABLE, outsideDiameterMm: 168.3, wallThicknessMm: 7.11 },
    { massPerMetreKg: expect.closeTo(28.26, 2) },
  ],
  [
    'a 12 inch pipe, standard wall: 73.86 kg/m',
    'pipe',
    { ...PIPE_BY_TABLE, outsideDiameterMm: 323.8, wallThicknessMm: 9.53 },
    { massPerMetreKg: expect.closeTo(73.86, 2) },
  ],
  [
    'a chain sling of two legs: 7.5 t',
    'sling-tension',
    { ...CHAIN_SLING, legsCarrying: 2, loadMassKg: 7450 },
    { check: 'PASS' },
  ],
  [
    'the same above it',
    'sling-tension',
    { ...CHAIN_SLING, legsCarrying: 2, loadMassKg: 7600 },
    { check: 'FAIL' },
  ],
  [
    'a chain sling of four legs: 11.2 t',
    'sling-tension',
    { ...CHAIN_SLING, legsCarrying: 3, loadMassKg: 11_200 },
    { check: 'PASS' },
  ],
  [
    'the same above it',
    'sling-tension',
    { ...CHAIN_SLING, legsCarrying: 3, loadMassKg: 11_300 },
    { check: 'FAIL' },
  ],
  [
    'a vessel between two cranes, heavier at one end',
    'load-distribution',
    { loadKg: 40_000, spanM: 20, distanceFromAM: 8 },
    { reactionAKg: 24_000, reactionBKg: 16_000 },
  ],
])('agrees with what is published: %s', (_, key, given, outputs) => {
  // Compares the result alone, so a warning or a call for review would not fail these cases.
  expect(calculate(key, given).result).toMatchObject(outputs)
})

// Some cases have two faults at once and so fix the order of the checks: a pipe reports its
// missing length before its blank density source, while a crane asks for the chart revision before
// the missing radius. A source of only spaces counts as none. Reordering the checks in a
// calculator changes which message the user sees first.
test.each<[CalculatorKey, Given, string, string]>([
  ['pipe', { ...PIPE, wallThicknessMm: '' }, 'INCOMPLETE', 'give the wall thickness or the inside diameter'],
  ['pipe', { ...PIPE, lengthM: '', densitySource: ' ' }, 'INCOMPLETE', 'len is missing'],
  ['pipe', { ...PIPE, densitySource: ' ' }, 'SOURCE_REQUIRED', 'state where the density comes from'],
  [
    'pipe',
    { ...PIPE, insideDiameterMm: 102 },
    'CONTRADICTORY_INPUT',
    'the inside diameter does not match OD − 2 × wall',
  ],
  [
    'pipe',
    { ...PIPE, quantity: 1.5 },
    'INVALID_INPUT',
    'dimensions, density and quantity must be positive (quantity a whole number)',
  ],
  [
    'pipe',
    { ...PIPE, wallThicknessMm: 0 },
    'INVALID_INPUT',
    'the inside diameter must be at least 0 and smaller than the outside diameter',
  ],
  [
    'material-weight',
    { ...PLATE, shape: 'HOLLOW_CYLINDER', outerDiameter: 1, innerDiameter: 1 },
    'INVALID_INPUT',
    'inner diameter must be smaller than outer diameter',
  ],
  [
    'tank-volume',
    { diameterM: 2, heightM: 3, fillLevelM: 4 },
    'CONTRADICTORY_INPUT',
    'the fill level is higher than the tank',
  ],
  [
    'load-distribution',
    { loadKg: 1, spanM: 4, distanceFromAM: 4.5 },
    'OUT_OF_RANGE',
    'the load must be between the two supports',
  ],
  [
    'sling-tension',
    { ...SLING, angleConvention: '', loadMassKg: '' },
    'INCOMPLETE',
    'state whether angles are measured from the horizontal or from the vertical',
  ],
  [
    'sling-tension',
    { ...SLING, angleConvention: 'FROM_VERTICAL', angleDeg: 90 },
    'OUT_OF_RANGE',
    'the angle from horizontal must be greater than 0 and at most 90 degrees',
  ],
  ['sling-tension', { ...SLING, slingWllKg: 0 }, 'INVALID_INPUT', 'load and WLL values must be positive'],
  [
    'sling-tension',
    { ...TWO_LEGS, angle1Deg: 90, angle2Deg: 90 },
    'OUT_OF_RANGE',
    'the legs are too flat to carry the load',
  ],
  [
    'crane-capacity',
    { ...CRANE, loadChartRevision: '', radiusM: '' },
    'SOURCE_REQUIRED',
    "the rated capacity must come from the manufacturer's load chart: give its reference and revision",
  ],
  [
    'crane-capacity',
    { ...CRANE, ratedCapacityKg: [10_000, 'ASSUMED'] },
    'SOURCE_REQUIRED',
    'the rated capacity cannot be assumed; read it from the load chart',
  ],
  ['crane-capacity', { ...CRANE, riggingMassKg: -300 }, 'INVALID_INPUT', 'check the values'],
  [
    'working-radius',
    { mode: 'BOOM', boomLengthM: 30, boomAngleFromHorizontalDeg: 91, pivotOffsetM: 0 },
    'OUT_OF_RANGE',
    'boom angle 0-90° and positive boom length',
  ],
])('%s refuses %o', (key, given, status, warning) => {
  // The list of warnings has to match as a whole, so a refusal gives exactly one reason. It
  // carries no numbers and calls for a review.
  expect(calculate(key, given)).toMatchObject({
    status,
    warnings: [warning],
    result: null,
    reviewRequired: true,
  })
})

test('what is assumed or still to be verified is named, and asks for a review', () => {
  // The wall is emptied so that the bore rests on the assumed value alone; it fits the fixture's
  // own wall, so nothing else can be objected to.
  const assumed = calculate('pipe', { ...PIPE, wallThicknessMm: '', insideDiameterMm: [102.26, 'ASSUMED'] })
  expect(assumed).toMatchObject({ status: 'REVIEW_REQUIRED', reviewRequired: true })
  expect(assumed.assumptions[0]).toBe('id = 102.26 (assumed, not verified)')
  // A fill level of 0 is accepted and adds no warning. The tuple type is needed because TypeScript
  // would otherwise infer an array of mixed values, which `Given` does not take.
  const tank = { diameterM: [2, 'FIELD_VERIFY'] as [number, DataState], heightM: 3, fillLevelM: 0 }
  expect(calculate('tank-volume', tank).warnings).toEqual(['diameterM must be verified in the field'])
  // The sling holds in both cases, but a leg lies flatter than the stated minimum: 60° against
  // 65°, and 45° against 50°, where the other leg at 60° would do. The numbers stay and only the
  // status changes.
  for (const flat of [
    { ...SLING, minAngleFromHorizontalDeg: 65 },
    { ...TWO_LEGS, minAngleFromHorizontalDeg: 50 },
  ]) {
    expect(calculate('sling-tension', flat)).toMatchObject({
      status: 'REVIEW_REQUIRED',
      result: { check: 'PASS' },
    })
  }
  // The fixture's utilization of 0.75 is above 0.7, and the rule is added to the warning in its
  // own words.
  const strict = calculate('crane-capacity', {
    ...CRANE,
    reviewAboveUtilization: 0.7,
    reviewRule: 'site rule',
  })
  expect(strict.warnings).toEqual(["utilisation above the organisation's review threshold (0.7) - site rule"])
  // Unlike the refusals above, this run keeps a result, whose `check` says that data is lacking.
  const missing = calculate('wll-check', { availableKg: 1000 })
  expect(missing).toMatchObject({ status: 'INCOMPLETE', result: { check: 'INSUFFICIENT_DATA' } })
  // Without a limit there is nothing to compare with, yet the converted wind speeds are still
  // given.
  expect(calculate('wind', { ...WIND, limit: '' })).toMatchObject({
    status: 'SOURCE_REQUIRED',
    result: { 'km/h': 36 },
  })
})

/**
 * `as const` keeps the literal type 'KNOWN', which would otherwise widen to string and no longer
 * fit a data state.
 */
const known = (value: number) => ({ value, state: 'KNOWN' as const })

test('a load hangs level where its masses balance', () => {
  const points = [
    { massKg: known(100), x: known(0) },
    { massKg: known(300), x: known(2) },
  ]
  // (100 × 0 + 300 × 2) / 400 = 1.5, nearer to the heavier mass. With one axis the points need no
  // y.
  expect(calculateCentreOfGravity(points, 1, 'from A').result).toMatchObject({ totalMassKg: 400, x: 1.5 })
  // Places mean nothing without the point they are measured from, so a blank coordinate system is
  // refused.
  expect(calculateCentreOfGravity(points, 1, ' ').status).toBe('INCOMPLETE')
  // Both masses lack their y, but only the first gap is reported.
  expect(calculateCentreOfGravity(points, 2, 'from A').warnings).toEqual(['mass 1: y is missing'])
})

// A number is the converted value, a string the warning of a refusal. Temperatures test the offset
// as well as the factor: 98.6 °F is (98.6 − 32) / 1.8 = 37 °C. The unit "constructor" is a name
// that plain objects inherit, so a lookup that did not check for own keys would find something
// there.
test.each([
  [1, 'm', 'ft', 3.280839895013],
  [1, 'mile', 'yd', 1760],
  [1, 'yd', 'in', 36],
  [1, 'in', 'mm', 25.4],
  [1, 'km', 'cm', 100_000],
  [1, 't', 'lb', 2204.62262185],
  [1, 'lb', 'oz', 16],
  [1, 'kg', 'g', 1000],
  [1, 'g', 'mg', 1000],
  [1, 'kN', 'kgf', 101.9716213],
  [1, 'lbf', 'N', 4.44822162],
  [1, 'm³', 'L', 1000],
  [1, 'L', 'mL', 1000],
  [10, 'deg', 'rad', 0.17453293],
  [1, 'day', 'min', 1440],
  [1, 'h', 's', 3600],
  [1, 'kWh', 'MJ', 3.6],
  [1, 'Wh', 'kJ', 3.6],
  [1, 'ft·lbf', 'J', 1.35581795],
  [1, 'hp', 'kW', 0.74569987],
  [0, 'K', '°C', -273.15],
  [98.6, '°F', '°C', 37],
  [37, '°C', '°F', 98.6],
  [10, 'bar', 'psi', 145.03773773],
  [1, 'kgf/cm²', 'kPa', 98.0665],
  [-300, '°C', 'K', 'below absolute zero'],
  [1, 'm', 'kg', 'cannot convert length to mass'],
  [1, 'constructor', 'kg', 'unknown unit'],
])('%d %s in %s is %s', (value, from, to, expected) => {
  const { result, warnings } = convertUnit(value, from, to)
  // Compares the warnings as a whole for a refusal; otherwise the value may differ by less than
  // 0.000000005.
  if (typeof expected === 'string') expect(warnings).toEqual([expected])
  else expect(result!.value).toBeCloseTo(expected, 8)
})
