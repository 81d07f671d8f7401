/*
 * Computes a crane's horizontal working radius in one of two ways: from two plan distances, or
 * from boom length, angle and pivot offset. The mode decides which fields are shown, which values
 * are checked and which formula is used. All five values are read and recorded with the inputs in
 * both modes, but those of the other mode do not affect the radius.
 */
import { num, readAll, select, type Calculator } from './calculator'
import { checkedOptions, type EngineeringResult, makeEngineeringResult, numbersOf, roundTo } from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'

const PLAN = ['dxM', 'dyM'] as const
const BOOM = ['boomLengthM', 'boomAngleFromHorizontalDeg', 'pivotOffsetM'] as const
const NUMBERS = [...PLAN, ...BOOM] as const

type Values = Record<(typeof NUMBERS)[number], StatedValue>

/** How far from its centre a crane works, from plan distances or from its boom. */
export function calculateWorkingRadius(mode: 'PLAN' | 'BOOM', values: Values): EngineeringResult {
  const inputs = { mode, ...values }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('working-radius', inputs, { status, warnings: [warning] })

  // Only the chosen mode's values must be usable. Checking all of `NUMBERS` would refuse each plan
  // calculation whose boom fields are empty.
  const checked = checkStatedInputs(values, mode === 'BOOM' ? BOOM : PLAN)
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  // This covers the other mode's unchecked values too, so each branch may read only its own group.
  const given = numbersOf(values)
  // The signs of the distances do not matter: 3 and −4 give a radius of 5.
  if (mode === 'PLAN') {
    return makeEngineeringResult('working-radius', inputs, {
      ...checkedOptions(checked, [
        "distances measured in plan from the crane's centre of rotation to the load's centre of gravity",
      ]),
      conditions: ["A geometric radius never replaces the manufacturer's load chart."],
      formulaReferences: ['R = √(dx² + dy²)'],
      unit: 'm',
      result: { radiusM: roundTo(Math.hypot(given.dxM, given.dyM), 4) },
    })
  }

  const { boomLengthM: length, boomAngleFromHorizontalDeg: angle, pivotOffsetM: offset } = given
  // Both 0° and 90° are allowed. The offset has no range here and may be negative, which shortens
  // the radius.
  if (angle < 0 || angle > 90 || length <= 0) {
    return refuse('OUT_OF_RANGE', 'boom angle 0-90° and positive boom length')
  }
  // `Math.cos` and `Math.sin` take radians. A 20 m boom at 60° with an offset of 1.5 m gives 20 ×
  // 0.5 + 1.5 = 11.5 m, with the tip 17.3205 m above the foot.
  const radians = (angle * Math.PI) / 180
  return makeEngineeringResult('working-radius', inputs, {
    ...checkedOptions(checked, [
      'straight boom, no deflection; pivot offset = horizontal distance from centre of rotation to the boom foot',
    ]),
    conditions: [
      "A geometric radius never replaces the manufacturer's load chart; boom deflection increases the real radius.",
    ],
    formulaReferences: ['R = L × cos θ + offset'],
    unit: 'm',
    result: {
      radiusM: roundTo(length * Math.cos(radians) + offset, 4),
      tipHeightAboveFootM: roundTo(length * Math.sin(radians), 4),
    },
  })
}

const forBoom = { show: ({ mode }: { mode?: string }) => mode === 'BOOM' }
/**
 * Tests for "not BOOM" so that an unset mode shows the plan fields, just as `run` falls back to
 * PLAN.
 */
const forPlan = { show: ({ mode }: { mode?: string }) => mode !== 'BOOM' }

export const WORKING_RADIUS: Calculator<EngineeringResult> = {
  group: 'CRANE',
  fields: [
    select('mode', ['PLAN', 'BOOM'], { preset: 'PLAN' }),
    ...PLAN.map((key) => num(key, forPlan)),
    ...BOOM.map((key) => num(key, forBoom)),
  ],
  run: ({ mode }, read) => calculateWorkingRadius(mode === 'BOOM' ? 'BOOM' : 'PLAN', readAll(NUMBERS, read)),
}
