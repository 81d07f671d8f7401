/*
 * Finds the mass-weighted mean position of a set of masses along one, two or three axes. The
 * points are checked one by one before anything is summed, and the first that fails turns the
 * whole run into a refusal. What the checks assumed or warned about is gathered under the number
 * of its mass and goes out with the result.
 */
import type { Calculator } from './calculator'
import { checkedOptions, type EngineeringResult, isBlank, makeEngineeringResult, roundTo } from './record'
import { type CheckOutcome, checkStatedInputs, type StatedValue } from './statedValues'

/**
 * The order counts: `axes` takes that many from the front, so 2 means x and y.
 */
const AXES = ['x', 'y', 'z'] as const

/**
 * Axes are optional here because those beyond the chosen number may be left out.
 */
export type PointMass = { massKg: StatedValue } & Partial<Record<(typeof AXES)[number], StatedValue>>

/** Where a set of masses hangs level. */
export function calculateCentreOfGravity(
  points: PointMass[],
  axes: 1 | 2 | 3,
  coordinateSystem: string,
): EngineeringResult {
  const inputs = { points, axes, coordinateSystem }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('centre-of-gravity', inputs, { status, warnings: [warning] })

  if (isBlank(coordinateSystem)) {
    return refuse('INCOMPLETE', 'describe the coordinate system (origin and axis directions)')
  }
  // Without a mass the total would be 0 and the centre NaN.
  if (!points.length) return refuse('INCOMPLETE', 'add at least one mass')

  const used = AXES.slice(0, axes)
  const all: CheckOutcome = { status: null, assumptions: [], warnings: [], review: false }
  for (const [index, point] of points.entries()) {
    const name = `mass ${index + 1}`
    const { status, assumptions, warnings, review } = checkStatedInputs(point, ['massKg', ...used])
    if (status) return refuse(status, `${name}: ${warnings[0]}`)
    // Keeps the total above zero for the division below; coordinates get no such test of sign
    // here.
    if (point.massKg.value! <= 0) return refuse('INVALID_INPUT', `${name} must be positive`)
    all.assumptions.push(...assumptions.map((line) => `${name}: ${line}`))
    all.warnings.push(...warnings.map((line) => `${name}: ${line}`))
    all.review ||= review
  }

  const sum = (of: (point: PointMass) => number) => points.reduce((total, point) => total + of(point), 0)
  const total = sum(({ massKg }) => massKg.value!)
  // 100 kg at x = 0 and 300 kg at x = 4 give 1200 / 400 = 3.
  const centre = (axis: (typeof AXES)[number]) =>
    roundTo(sum((point) => point.massKg.value! * point[axis]!.value!) / total, 6)
  return makeEngineeringResult('centre-of-gravity', inputs, {
    ...checkedOptions(all, [
      'each mass acts at its stated point (point masses or homogeneous parts at their own centroid)',
    ]),
    formulaReferences: ['x̄ = Σ(mᵢ·xᵢ) / Σmᵢ (same for y, z)'],
    unit: 'm',
    result: {
      totalMassKg: roundTo(total, 4),
      ...Object.fromEntries(used.map((axis) => [axis, centre(axis)])),
      coordinateSystem,
    },
  })
}

/** The page has rows of its own for it. */
export const CENTRE_OF_GRAVITY: Calculator<EngineeringResult> = {
  group: 'LIFTING',
  fields: [],
  // Ends as INCOMPLETE, since the coordinate system is blank; real points have to be passed to the
  // function itself.
  run: () => calculateCentreOfGravity([], 1, ''),
}
