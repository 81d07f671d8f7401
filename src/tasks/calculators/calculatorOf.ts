import type { CalculationOutputKind } from '../calculatorKeys'

type Calculators = typeof import('./byKind')

/** What a calculator answers, and what it has to be given. */
export type CalculatorResult<Kind extends CalculationOutputKind> = ReturnType<Calculators[Kind]>
export type CalculatorInputs<Kind extends CalculationOutputKind> = Parameters<Calculators[Kind]>[0]
