/*
 * Works out the pull in each leg of a sling and compares the highest with the weaker of sling and
 * hardware. The user must first state how angles are measured, how the load is shared and by which
 * method. Then the numbers are checked, the angles turned to the horizontal, and one of two models
 * gives the tensions, or a refusal. As in the crane check, passing and needing a review are judged
 * apart: a leg that is too flat asks for a review, an overload fails.
 */
import { num, readAll, select, text, type Calculator } from './calculator'
import { fromHorizontal } from './fromHorizontal'
import {
  checkedOptions,
  type EngineeringResult,
  isBlank,
  makeEngineeringResult,
  numbersOf,
  roundTo,
} from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'
import { NOT_A_PERMIT } from './wllCheck'

/**
 * All numbers of the form, for both ways of sharing the load. Which of them are required is
 * decided in `calculateSlingTension`.
 */
const NUMBERS = [
  'loadMassKg',
  'legsCarrying',
  'angleDeg',
  'angle1Deg',
  'angle2Deg',
  'slingWllKg',
  'hardwareWllKg',
  'minAngleFromHorizontalDeg',
] as const

export type AngleConvention = 'FROM_HORIZONTAL' | 'FROM_VERTICAL'
export type LoadSharing = 'EQUAL' | 'TWO_LEG_STATICS'

/**
 * Convention and sharing may be null, meaning nobody has chosen yet; such a run is refused rather
 * than given a default.
 */
export type SlingInputs = Record<(typeof NUMBERS)[number], StatedValue> & {
  angleConvention: AngleConvention | null
  distribution: LoadSharing | null
  method: string
}

/**
 * A tuple on purpose: `Array.isArray` tells it from `Legs`, which is an object.
 */
type Refusal = [status: EngineeringResult['status'], warning: string]

interface Legs {
  /** From the horizontal, in degrees. */
  angles: number[]
  /**
   * One for each leg in force, the same load and units as the input, unrounded.
   */
  tensions: number[]
  assumption: string
  formula: string
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

/**
 * At 0 a level leg would need endless tension, as its sine is 0; 90 is a leg hanging straight.
 */
const isAngle = (degrees: number) => degrees > 0 && degrees <= 90

/**
 * Each leg takes its share of the load, made larger by its slope: 1000 kg on two legs at 60° is
 * 1000 / (2 × 0.866), about 577.35 kg each.
 */
function equalLegs(load: number, legs: number, angle: number): Legs | Refusal {
  if (!Number.isInteger(legs) || legs < 1) {
    return ['INVALID_INPUT', 'legs carrying the load must be a whole number of at least 1']
  }
  if (!isAngle(angle)) {
    return ['OUT_OF_RANGE', 'the angle from horizontal must be greater than 0 and at most 90 degrees']
  }
  // One angle stands for all legs, while the tension is repeated for each so that every leg is
  // listed in the result.
  return {
    angles: [angle],
    tensions: Array<number>(legs).fill(load / (legs * Math.sin(radians(angle)))),
    assumption: `the load is shared equally by ${legs} leg(s) at the same angle (stated by the user, not assumed by NORVA)`,
    formula: 'T = W / (n × sin θh)',
  }
}

/**
 * The sideways pulls of the legs must cancel and their upward pulls carry the load. Legs at 90°
 * and 60° show it: the upright one takes the whole load and the other nothing.
 */
function twoLegs(load: number, first: number, second: number): Legs | Refusal {
  if (!isAngle(first) || !isAngle(second)) {
    return ['OUT_OF_RANGE', 'each angle from horizontal must be greater than 0 and at most 90 degrees']
  }
  const sine = Math.sin(radians(first + second))
  // The sum lies above 0 and goes up to 180, and its sine nears 0 at both ends. Two almost level
  // legs are caught here, and so are 90 and 90, where the formula would divide by practically
  // nothing.
  if (sine <= 0.000000001) return ['OUT_OF_RANGE', 'the legs are too flat to carry the load']
  // Each tension takes the cosine of the other leg's angle, hence the swapped order; the first
  // tension still belongs to the first angle.
  return {
    angles: [first, second],
    tensions: [second, first].map((other) => (load * Math.cos(radians(other))) / sine),
    assumption: 'two legs meeting at one hook point, load hanging freely below the hook (static equilibrium)',
    formula: 'T₁ = W·cos θ₂ / sin(θ₁+θ₂); T₂ = W·cos θ₁ / sin(θ₁+θ₂) (angles from horizontal)',
  }
}

/** What is wrong with the statements that decide how to calculate, before any number is looked at. */
function findUnstated({ angleConvention, distribution, method }: SlingInputs): Refusal | null {
  if (!angleConvention) {
    return ['INCOMPLETE', 'state whether angles are measured from the horizontal or from the vertical']
  }
  if (!distribution) return ['INCOMPLETE', 'state how the load is shared between the legs']
  return isBlank(method) ? ['SOURCE_REQUIRED', 'state the engineering method or standard used'] : null
}

/** The tension in each leg of a sling, against the weaker of the sling and its hardware. */
export function calculateSlingTension(inputs: SlingInputs): EngineeringResult {
  const refuse = ([status, warning]: Refusal) =>
    makeEngineeringResult('sling-tension', { ...inputs }, { status, warnings: [warning] })

  // Comes first because the sharing decides which numbers are required.
  const unstated = findUnstated(inputs)
  if (unstated) return refuse(unstated)
  const isEqual = inputs.distribution === 'EQUAL'
  // Only the angles of the chosen sharing are asked for, so empty fields of the other do not block
  // the run. The minimum angle is left out because it is optional.
  const checked = checkStatedInputs(inputs as unknown as Record<string, StatedValue>, [
    'loadMassKg',
    'slingWllKg',
    'hardwareWllKg',
    ...(isEqual ? ['legsCarrying', 'angleDeg'] : ['angle1Deg', 'angle2Deg']),
  ])
  if (checked.status) return refuse([checked.status, checked.warnings[0]!])

  // Numbers that were not filled in are NaN here. They belong to the other sharing or to the
  // minimum angle, and neither is read from `given`.
  const given = numbersOf(readAll(NUMBERS, (key) => inputs[key as (typeof NUMBERS)[number]]))
  const { loadMassKg: load, slingWllKg, hardwareWllKg } = given
  if (load <= 0 || slingWllKg <= 0 || hardwareWllKg <= 0) {
    return refuse(['INVALID_INPUT', 'load and WLL values must be positive'])
  }
  // From here on angles count from the horizontal: 30° from the vertical becomes 60°.
  const turned = (angle: number) => fromHorizontal(angle, inputs.angleConvention)
  const legs = isEqual
    ? equalLegs(load, given.legsCarrying, turned(given.angleDeg))
    : twoLegs(load, turned(given.angle1Deg), turned(given.angle2Deg))
  if (Array.isArray(legs)) return refuse(legs)

  const highest = Math.max(...legs.tensions)
  // The chain is as strong as its weaker part: a 2000 kg sling on 1500 kg hardware gives 1500 kg.
  const available = Math.min(slingWllKg, hardwareWllKg)
  // Taken from the inputs because null has to remain visible: it brings a warning of its own
  // instead of a comparison.
  const minimum = inputs.minAngleFromHorizontalDeg.value
  // A leg exactly at the minimum is not too flat.
  const isFlat = minimum !== null && Math.min(...legs.angles) < minimum
  // To the gram, as it is shown: for a computer the sine of 30° is a trace less than a half.
  const check = roundTo(highest, 3) <= available ? 'PASS' : 'FAIL'
  const options = checkedOptions(checked, [legs.assumption])
  // Too flat keeps the numbers and only raises the status. It must follow `options` in the object
  // below, or the status from the checks would win.
  const status = isFlat ? 'REVIEW_REQUIRED' : options.status
  return makeEngineeringResult(
    'sling-tension',
    { ...inputs },
    {
      ...options,
      status,
      reviewRequired: status !== 'VALID' || check === 'FAIL',
      warnings: [
        ...options.warnings,
        ...(minimum === null ? ['no minimum sling angle was given; check the governing method'] : []),
        ...(isFlat
          ? [
              `a leg is flatter than ${minimum}° from horizontal: engineering review required by the stated method`,
            ]
          : []),
        ...(check === 'FAIL'
          ? ['the highest leg tension exceeds the lower of the sling and hardware WLL']
          : []),
      ],
      conditions: [NOT_A_PERMIT],
      normalizedInputs: {
        loadMassKg: load,
        anglesFromHorizontal: legs.angles.join(', '),
        availableWllKg: available,
      },
      formulaReferences: [legs.formula],
      intermediateResults: Object.fromEntries(
        legs.tensions.map((tension, index) => [`leg${index + 1}TensionKg`, roundTo(tension, 3)]),
      ),
      unit: 'kg',
      limits: { slingWllKg, hardwareWllKg, ...(minimum !== null && { minAngleFromHorizontalDeg: minimum }) },
      sourceReferences: [inputs.method],
      result: {
        maxLegTensionKg: roundTo(highest, 3),
        requiredWllKg: roundTo(highest, 3),
        availableWllKg: available,
        utilization: roundTo(highest / available, 4),
        check,
        method: inputs.method,
      },
    },
  )
}

/**
 * Shows a field only for the sharing that uses it, in step with the numbers required above.
 */
const forEqual = { show: ({ distribution }: { distribution?: string }) => distribution === 'EQUAL' }
const forTwoLegs = {
  show: ({ distribution }: { distribution?: string }) => distribution === 'TWO_LEG_STATICS',
}

/**
 * Both selects begin with an empty choice, so that convention and sharing are stated and not
 * merely left as they were.
 */
export const SLING_TENSION: Calculator<EngineeringResult> = {
  group: 'RIGGING',
  fields: [
    num('loadMassKg'),
    select('angleConvention', ['', 'FROM_HORIZONTAL', 'FROM_VERTICAL']),
    select('distribution', ['', 'EQUAL', 'TWO_LEG_STATICS']),
    num('legsCarrying', forEqual),
    num('angleDeg', forEqual),
    num('angle1Deg', forTwoLegs),
    num('angle2Deg', forTwoLegs),
    num('slingWllKg'),
    num('hardwareWllKg'),
    num('minAngleFromHorizontalDeg', { optional: true }),
    text('method'),
  ],
  // An empty choice becomes null, which `findUnstated` refuses as INCOMPLETE. A missing method
  // becomes empty text and ends as SOURCE_REQUIRED.
  run: ({ angleConvention, distribution, method = '' }, read) =>
    calculateSlingTension({
      ...readAll(NUMBERS, read),
      angleConvention: (angleConvention || null) as AngleConvention | null,
      distribution: (distribution || null) as LoadSharing | null,
      method,
    }),
}
