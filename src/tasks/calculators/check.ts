const isPositive = (value: number) => Number.isFinite(value) && value > 0
const isNotNegative = (value: number) => Number.isFinite(value) && value >= 0

const RULES = {
  'must be a finite number': Number.isFinite,
  'must be a finite number >= 0': isNotNegative,
  'must be a non-negative finite number': isNotNegative,
  'must be a positive number': isPositive,
  'must be a positive, finite number': isPositive,
  'must be zero or a positive number': isNotNegative,
  'must not be negative': isNotNegative,
}

/**
 * Refuses the first of the named inputs that breaks one of the rules:
 * `check({ loadKg }, 'must be a finite number', 'must be a positive number')`.
 */
export function check(inputs: Record<string, number>, ...rules: (keyof typeof RULES)[]) {
  for (const [name, value] of Object.entries(inputs)) {
    const broken = rules.find((rule) => !RULES[rule](value))
    if (broken) throw new Error(`${name} ${broken}.`)
  }
}
