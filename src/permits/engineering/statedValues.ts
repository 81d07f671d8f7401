/** How far a number can be trusted. The page offers all but the last. */
export const DATA_STATES = ['KNOWN', 'ASSUMED', 'MISSING', 'FIELD_VERIFY'] as const
export type DataState = (typeof DATA_STATES)[number] | 'CONTRADICTORY'

export interface StatedValue {
  value: number | null
  state: DataState
}

export interface CheckOutcome {
  /**
   * Null means that the listed values can be used. Any other status ends the caller's calculation.
   */
  status: 'INCOMPLETE' | 'CONTRADICTORY_INPUT' | 'INVALID_INPUT' | null
  assumptions: string[]
  warnings: string[]
  review: boolean
}

/**
 * Builds a fresh outcome, so assumptions gathered from earlier keys are dropped. It always holds
 * exactly one warning, which the calculators read as `warnings[0]`.
 */
const failed = (status: CheckOutcome['status'], warning: string): CheckOutcome => ({
  status,
  assumptions: [],
  warnings: [warning],
  review: true,
})

/**
 * Zero counts as stated. A number marked MISSING does not, while CONTRADICTORY and non-finite
 * numbers pass here and are sorted out by `checkStatedInputs`.
 */
export const isStated = (given: StatedValue | undefined): given is StatedValue & { value: number } =>
  given !== undefined && given.state !== 'MISSING' && given.value !== null

/** Looks through the values in this order. The first that cannot be used ends it. */
export function checkStatedInputs(
  values: Record<string, StatedValue | undefined>,
  keys: readonly string[],
): CheckOutcome {
  const outcome: CheckOutcome = { status: null, assumptions: [], warnings: [], review: false }
  for (const key of keys) {
    const given = values[key]
    if (!isStated(given)) return failed('INCOMPLETE', `${key} is missing`)
    if (given.state === 'CONTRADICTORY') return failed('CONTRADICTORY_INPUT', `${key} is contradictory`)
    // `Infinity` gets this far because it is neither null nor MISSING.
    if (!Number.isFinite(given.value)) return failed('INVALID_INPUT', `${key} is not a number`)
    if (given.state === 'KNOWN') continue
    // ASSUMED and FIELD_VERIFY values stay usable, but one of them is enough to ask for a review.
    outcome.review = true
    if (given.state === 'ASSUMED') {
      outcome.assumptions.push(`${key} = ${given.value} (assumed, not verified)`)
    } else {
      outcome.warnings.push(`${key} must be verified in the field`)
    }
  }
  return outcome
}
