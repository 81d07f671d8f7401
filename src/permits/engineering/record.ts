import type { CheckOutcome, StatedValue } from './statedValues'

export const CALCULATOR_VERSION = '1.0.0'

export type CalculationStatus =
  | 'VALID'
  | 'REVIEW_REQUIRED'
  | 'INCOMPLETE'
  | 'INVALID_INPUT'
  | 'OUT_OF_RANGE'
  | 'CONTRADICTORY_INPUT'
  | 'SOURCE_REQUIRED'
  | 'CALCULATION_ERROR'

type Outputs = Record<string, string | number | null>

/** One run of a calculator, as it is shown and saved. A refusal is one too: calculators never throw. */
export interface EngineeringResult {
  calculatorId: string
  calculatorVersion: string
  timestamp: string
  /** As they were given: values with their data state. */
  inputs: object
  /** In the units that the formula uses. */
  normalizedInputs: Record<string, unknown>
  assumptions: string[]
  formulaReferences: string[]
  intermediateResults: Outputs
  result: Outputs | null
  unit: string | null
  status: CalculationStatus
  warnings: string[]
  /** What the result was judged against. */
  limits: Outputs
  conditions: string[]
  sourceReferences: string[]
  reviewRequired: boolean
}

type Options = Partial<
  Omit<EngineeringResult, 'calculatorId' | 'calculatorVersion' | 'timestamp' | 'inputs'>
> & {
  /** Keeps the result although it could not be judged. */
  keepResult?: boolean
}

const hasResult = (status: CalculationStatus) => status === 'VALID' || status === 'REVIEW_REQUIRED'

export function makeEngineeringResult(
  calculatorId: string,
  inputs: object,
  { status = 'VALID', result = null, keepResult = false, ...options }: Options = {},
): EngineeringResult {
  return {
    calculatorId,
    calculatorVersion: CALCULATOR_VERSION,
    timestamp: new Date().toISOString(),
    inputs,
    normalizedInputs: options.normalizedInputs ?? {},
    assumptions: options.assumptions ?? [],
    formulaReferences: options.formulaReferences ?? [],
    intermediateResults: options.intermediateResults ?? {},
    result: hasResult(status) || keepResult ? result : null,
    unit: options.unit ?? null,
    status,
    warnings: options.warnings ?? [],
    limits: options.limits ?? {},
    conditions: options.conditions ?? [],
    sourceReferences: options.sourceReferences ?? [],
    reviewRequired: options.reviewRequired ?? status !== 'VALID',
  }
}

/** What a calculator that computed has in common: what was assumed comes first, and asks for a review. */
export const checkedOptions = ({ review, assumptions, warnings }: CheckOutcome, assumed: string[] = []) => ({
  status: review ? ('REVIEW_REQUIRED' as const) : ('VALID' as const),
  reviewRequired: review,
  assumptions: [...assumptions, ...assumed],
  warnings,
})

/** Rounds halves up, also below zero. */
export const roundTo = (x: number, digits: number) => Math.round(x * 10 ** digits) / 10 ** digits

export const isBlank = (text: string | null | undefined) => !text?.trim()

/** The numbers of values that have passed their check. */
export const numbersOf = <Key extends string>(values: Record<Key, StatedValue>) =>
  Object.fromEntries(
    Object.entries<StatedValue>(values).map(([key, { value }]) => [key, value ?? Number.NaN]),
  ) as Record<Key, number>
