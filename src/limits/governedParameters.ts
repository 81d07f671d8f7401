import { LIMITS, type GovernedParameterKey, type Limit } from './catalogue/limits'

export type { GovernedParameterKey, LimitUnit } from './catalogue/limits'

/** A limit that calculators test against, and that an organisation's own documents may tighten. */
export interface GovernedParameter extends Limit {
  key: GovernedParameterKey
}

/** Every list of limits follows this order. */
export const GOVERNED_PARAMETERS: readonly GovernedParameter[] = (
  Object.keys(LIMITS) as GovernedParameterKey[]
).map((key) => ({ key, ...LIMITS[key] }))

export const findGovernedParameter = (key: string | null) =>
  GOVERNED_PARAMETERS.find((parameter) => parameter.key === key)

/** What law and standards ask, where no organisation asks for more. */
export const LAW = Object.fromEntries(
  GOVERNED_PARAMETERS.map(({ key, baseline }) => [key, baseline]),
) as Readonly<Record<GovernedParameterKey, number>>
