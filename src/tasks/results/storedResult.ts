import type { GoverningLimitsSnapshot } from '@/limits/limitEvaluation'
import type { CalculationOutputKind } from '../calculatorKeys'
import type { CalculatorInputs, CalculatorResult } from '../calculators/calculatorOf'
import type { CalculationRecord } from '../taskRepository'

/** A result as it comes back from the store. Another version of its calculator may have left any field out. */
type StoredResult<Kind extends CalculationOutputKind> = Partial<
  CalculatorResult<Kind> & { governingLimits: GoverningLimitsSnapshot }
>

/** What the calculator was given. */
type StoredInputs<Kind extends CalculationOutputKind> = Partial<CalculatorInputs<Kind>>

/** What there is to say of each kind of result, given the words to say it with. */
export type ByKind<Kind extends CalculationOutputKind, Words, Answer> = {
  [K in Kind]: (result: StoredResult<K>, words: Words, inputs: StoredInputs<K>) => Answer
}

export type StoredCalculation = Pick<CalculationRecord, 'inputs' | 'outputs'>

/** Nothing for a kind that the table does not know. */
export function answerFor<Words, Answer>(
  table: Partial<ByKind<CalculationOutputKind, Words, Answer>>,
  { inputs, outputs }: StoredCalculation,
  words: Words,
) {
  const kind = outputs?.kind
  if (!kind || !Object.hasOwn(table, kind)) return undefined
  // The kind is what tells which fields were stored.
  const answer = table[kind] as (result: object, words: Words, inputs: object) => Answer
  return answer(outputs, words, inputs)
}
