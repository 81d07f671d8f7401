import type { GoverningLimitsSnapshot } from '@/policies/limitEvaluation'
import type { CalculationOutputKind } from '../calculatorKeys'
import type { CalculationRecord } from '../taskRepository'

/** Each calculator's function is named after the kind of result that it gives. */
type Calculators = typeof import('../calculators/chemicalStorage') &
  typeof import('../calculators/confinedSpace') &
  typeof import('../calculators/demolition') &
  typeof import('../calculators/electrical') &
  typeof import('../calculators/excavation') &
  typeof import('../calculators/flammableLiquids') &
  typeof import('../calculators/gasCylinders') &
  typeof import('../calculators/hotWork') &
  typeof import('../calculators/ladder') &
  typeof import('../calculators/lifting') &
  typeof import('../calculators/manualHandling') &
  typeof import('../calculators/masonry') &
  typeof import('../calculators/noise') &
  typeof import('../calculators/powerLine') &
  typeof import('../calculators/scaffold') &
  typeof import('../calculators/silica') &
  typeof import('../calculators/steelErection') &
  typeof import('../calculators/tools') &
  typeof import('../calculators/workingAtHeight')

/** A result as it comes back from the store. Another version of its calculator may have left any field out. */
type StoredResult<Kind extends CalculationOutputKind> = Partial<
  ReturnType<Calculators[Kind]> & { governingLimits: GoverningLimitsSnapshot }
>

/** What the calculator was given. */
type StoredInputs<Kind extends CalculationOutputKind> = Partial<Parameters<Calculators[Kind]>[0]>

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
