/*
 * Splits a load between two supports by the balance of moments. The inputs are checked for being
 * stated, then for sign, then for position, because the last test only makes sense with a positive
 * span. A run that fails carries the reason as its warning and no result.
 */
import { num, readAll, type Calculator } from './calculator'
import { checkedOptions, type EngineeringResult, makeEngineeringResult, numbersOf, roundTo } from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'

/**
 * Serves as the list of required inputs and as the form's fields, in this order.
 */
const NUMBERS = ['loadKg', 'spanM', 'distanceFromAM'] as const

/** How a load is shared by two supports or lifting points. */
export function calculateLoadDistribution(
  loadKg: StatedValue,
  spanM: StatedValue,
  distanceFromAM: StatedValue,
): EngineeringResult {
  const inputs = { loadKg, spanM, distanceFromAM }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('load-distribution', inputs, { status, warnings: [warning] })

  const checked = checkStatedInputs(inputs, NUMBERS)
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  const { loadKg: load, spanM: span, distanceFromAM: distance } = numbersOf(inputs)
  if (load <= 0 || span <= 0) return refuse('INVALID_INPUT', 'load and span must be positive')
  // Both ends are allowed: at 0 support A carries everything, at the full span B does.
  if (distance < 0 || distance > span) {
    return refuse('OUT_OF_RANGE', 'the load must be between the two supports')
  }

  // 1000 kg at 1 m from A on a 4 m span puts 750 kg on A and 250 kg on B.
  return makeEngineeringResult('load-distribution', inputs, {
    ...checkedOptions(checked, [
      'rigid load on two supports (or lifting points) at A and B, static, load acting at its centre of gravity',
    ]),
    formulaReferences: ['R_A = W × (L − a) / L', 'R_B = W × a / L'],
    unit: 'kg',
    result: {
      reactionAKg: roundTo((load * (span - distance)) / span, 3),
      reactionBKg: roundTo((load * distance) / span, 3),
    },
  })
}

export const LOAD_DISTRIBUTION: Calculator<EngineeringResult> = {
  group: 'LIFTING',
  fields: NUMBERS.map((key) => num(key)),
  run: (_, read) => {
    const { loadKg, spanM, distanceFromAM } = readAll(NUMBERS, read)
    return calculateLoadDistribution(loadKg, spanM, distanceFromAM)
  },
}
