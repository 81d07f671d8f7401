/*
 * Compares a required load with the available one and gives a verdict, the margin and the
 * utilisation. Missing numbers still yield a result with its own verdict and null figures, while
 * other bad input is refused. A source for the limit is demanded before anything is computed. The
 * verdict comes from `judge`, and everything but a PASS asks for a review.
 */
import { num, text, type Calculator } from './calculator'
import {
  checkedOptions,
  type EngineeringResult,
  isBlank,
  makeEngineeringResult,
  numbersOf,
  roundTo,
} from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'

export const NOT_A_PERMIT = 'A PASS is not a permit or authorisation to lift.'

/**
 * Review goes first, so numbers that are assumed or still to be verified lead to neither PASS nor
 * FAIL. A margin of exactly 0 passes.
 */
function judge(review: boolean, marginKg: number) {
  if (review) return 'REQUIRES_REVIEW'
  return marginKg >= 0 ? 'PASS' : 'FAIL'
}

/** A load against a working load limit. */
export function checkWll(
  requiredKg: StatedValue,
  availableKg: StatedValue,
  source: string,
): EngineeringResult {
  const inputs = { requiredKg, availableKg, source }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('wll-check', inputs, { status, warnings: [warning] })

  const checked = checkStatedInputs({ requiredKg, availableKg }, ['requiredKg', 'availableKg'])
  // Has to stand before the general refusal below, which would return no `check` for this case.
  if (checked.status === 'INCOMPLETE') {
    return makeEngineeringResult('wll-check', inputs, {
      status: checked.status,
      warnings: checked.warnings,
      result: { check: 'INSUFFICIENT_DATA', utilization: null, marginKg: null },
      keepResult: true,
    })
  }
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  if (isBlank(source)) {
    return refuse('SOURCE_REQUIRED', 'state where the WLL comes from (tag, certificate)')
  }
  const { requiredKg: required, availableKg: available } = numbersOf({ requiredKg, availableKg })
  if (required <= 0 || available <= 0) return refuse('INVALID_INPUT', 'values must be positive')

  // The verdict rests on the rounded margin, so traces from subtracting decimals cannot tip it.
  // 800 kg against 1000 kg leaves 200 kg, a utilisation of 0.8 and a PASS.
  const marginKg = roundTo(available - required, 3)
  const check = judge(checked.review, marginKg)
  // `reviewRequired` follows the spread and replaces its value: a FAIL needs a review even when
  // both numbers are known.
  return makeEngineeringResult('wll-check', inputs, {
    ...checkedOptions(checked),
    reviewRequired: check !== 'PASS',
    conditions: [NOT_A_PERMIT],
    formulaReferences: ['Utilisation = required / available', 'Margin = available − required'],
    unit: 'kg',
    sourceReferences: [source],
    result: { check, utilization: roundTo(required / available, 4), marginKg },
  })
}

export const WLL_CHECK: Calculator<EngineeringResult> = {
  group: 'RIGGING',
  fields: [num('requiredKg'), num('availableKg'), text('source')],
  run: ({ source = '' }, read) => checkWll(read('requiredKg'), read('availableKg'), source),
}
