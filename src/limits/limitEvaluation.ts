import type { SafetyActivityKey } from '@/work/activities'
import { GOVERNED_PARAMETERS, type GovernedParameter, type GovernedParameterKey } from './governedParameters'

/** Where work happens: a rule bound to a project or site counts only there. */
export interface LimitScope {
  projectId?: string | null
  siteId?: string | null
}

/** A value that a document sets for one parameter. */
export interface LimitRule {
  id: string
  parameterKey: string
  value: number
  status: string
  referenceId: string
  referenceTitle: string
  referenceType: string
  clause: string | null
  projectId: string | null
  siteId: string | null
}

export interface LimitEvaluation {
  parameter: GovernedParameter
  baseline: number
  /** The value that governs. */
  effective: number
  /** The rule that sets it; none when the law or standard does. */
  governingRule: LimitRule | null
  /** Not looser than the baseline, strictest first. */
  stricterRules: LimitRule[]
  /** To be shown, never applied. */
  looserRules: LimitRule[]
}

/** One limit as it stood when a calculation was recorded. */
export interface GoverningLimitEntry {
  key: GovernedParameterKey
  baseline: number
  effective: number
  /** In English, whatever the interface speaks. */
  baselineSource: string
  governedBy: 'POLICY' | 'BASELINE'
  ruleId: string | null
  referenceTitle: string | null
  clause: string | null
}

export type GoverningLimitsSnapshot = GoverningLimitEntry[]

/** What calculators read their limits from. */
export type GoverningValues = Partial<Record<GovernedParameterKey, number>>

export const isStricterValue = ({ direction }: GovernedParameter, a: number, b: number) =>
  direction === 'LOWER_IS_STRICTER' ? a < b : a > b

export const ruleAppliesToScope = (
  rule: Pick<LimitRule, 'projectId' | 'siteId'>,
  { projectId, siteId }: LimitScope,
) => (!rule.projectId || rule.projectId === projectId) && (!rule.siteId || rule.siteId === siteId)

/** The stricter requirement governs. Of two rules with the same value, the one listed first does. */
export function evaluateParameterLimit(
  parameter: GovernedParameter,
  rules: readonly LimitRule[],
  scope: LimitScope = {},
): LimitEvaluation {
  const { key, baseline } = parameter
  const isLooser = ({ value }: LimitRule) => isStricterValue(parameter, baseline, value)
  const counted = rules.filter(
    (rule) =>
      rule.parameterKey === key &&
      rule.status === 'APPROVED_ACTIVE' &&
      Number.isFinite(rule.value) &&
      ruleAppliesToScope(rule, scope),
  )
  const strictestFirst = parameter.direction === 'LOWER_IS_STRICTER' ? 1 : -1
  const stricterRules = counted
    .filter((rule) => !isLooser(rule))
    .toSorted((one, other) => (one.value - other.value) * strictestFirst)
  const [strictest] = stricterRules
  const governingRule = strictest && isStricterValue(parameter, strictest.value, baseline) ? strictest : null
  return {
    parameter,
    baseline,
    effective: governingRule?.value ?? baseline,
    governingRule,
    stricterRules,
    looserRules: counted.filter(isLooser),
  }
}

/** The limits of one activity, or all of them, in the order of the catalogue. */
export const evaluateLimits = (
  rules: readonly LimitRule[],
  activityKey?: SafetyActivityKey,
  scope: LimitScope = {},
): LimitEvaluation[] =>
  GOVERNED_PARAMETERS.filter((parameter) => !activityKey || parameter.activityKey === activityKey).map(
    (parameter) => evaluateParameterLimit(parameter, rules, scope),
  )

export const effectiveLimitValues = (limits: readonly LimitEvaluation[]): GoverningValues =>
  Object.fromEntries(limits.map(({ parameter, effective }) => [parameter.key, effective]))

export const toLimitSnapshot = (limits: readonly LimitEvaluation[]): GoverningLimitsSnapshot =>
  limits.map(({ parameter, baseline, effective, governingRule }) => ({
    key: parameter.key,
    baseline,
    effective,
    baselineSource: parameter.baselineSource,
    governedBy: governingRule ? 'POLICY' : 'BASELINE',
    ruleId: governingRule?.id ?? null,
    referenceTitle: governingRule?.referenceTitle ?? null,
    clause: governingRule?.clause ?? null,
  }))
