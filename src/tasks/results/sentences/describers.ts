import type { CalculationOutputKind } from '../../calculatorKeys'
import type { ByKind } from '../storedResult'
import type { Statement } from '../statement'
import type { Words } from '../words'

/** What a result states, one statement after the other. What does not apply is false or missing. */
type Statements = (Statement | string | false | null | undefined)[]

export type Describers<Kind extends CalculationOutputKind> = ByKind<Kind, Words, Statements>
