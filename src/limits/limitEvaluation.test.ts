/*
 * Checks which value governs a limit, which rules count in a scope, what a recorded calculation
 * keeps, and how limits and their sources are written. Most cases go through `evaluate`, which
 * reduces one evaluation to the effective value, the id of the governing rule, and the stricter
 * and looser values.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { baselineSourceText } from './baselineSourceText'
import { findGovernedParameter, GOVERNED_PARAMETERS, type GovernedParameterKey } from './governedParameters'
import { evaluateLimits, toLimitSnapshot, type LimitRule } from './limitEvaluation'
import { formatLimitValue } from './limitTexts'

/**
 * The id is made from the value, so an expected result can name its rule; rules with equal values
 * need an id of their own to be told apart.
 */
const rule = (value: number, rest: Partial<LimitRule> = {}): LimitRule => ({
  id: `rule of ${value}`,
  parameterKey: 'fallProtectionTriggerM',
  value,
  status: 'APPROVED_ACTIVE',
  referenceId: 'document',
  referenceTitle: 'Working at height',
  referenceType: 'COMPANY_PROCEDURE',
  clause: '4.2',
  projectId: null,
  siteId: null,
  ...rest,
})

const valuesOf = (rules: LimitRule[]) => rules.map(({ value }) => value)

const evaluate = (rules: LimitRule[], key: GovernedParameterKey = 'fallProtectionTriggerM', scope = {}) => {
  const { effective, governingRule, stricterRules, looserRules } = evaluateLimits(
    rules,
    undefined,
    scope,
  ).find(({ parameter }) => parameter.key === key)!
  // The second entry is undefined when the law governs, as there is no rule to take an id from.
  return [effective, governingRule?.id, valuesOf(stricterRules), valuesOf(looserRules)]
}

const clearance = (value: number) => rule(value, { parameterKey: 'hotWorkClearanceRadiusM' })

// Lower is stricter here and the law says 1.8288. Rules of 1.5, 2 and 1.2 give 1.2, with 1.2 and
// 1.5 sorted strictest first and 2 left as looser. A rule of exactly 1.8288 is listed as not
// looser, yet the law keeps governing.
test.each([
  ['the law without rules', [], [1.8288, undefined, [], []]],
  ['the strictest rule', [rule(1.5), rule(2), rule(1.2)], [1.2, 'rule of 1.2', [1.2, 1.5], [2]]],
  ['the law before a rule that says the same', [rule(1.8288)], [1.8288, undefined, [1.8288], []]],
  ['the law before laxer rules', [rule(3), rule(2)], [1.8288, undefined, [], [3, 2]]],
  ['the first of equal rules', [rule(1.5, { id: 'first' }), rule(1.5)], [1.5, 'first', [1.5, 1.5], []]],
  [
    'the law before rules that do not apply',
    [
      rule(1, { status: 'UNDER_REVIEW' }),
      rule(1, { status: 'RETIRED' }),
      rule(1, { projectId: 'tower' }),
      rule(Number.NaN),
      clearance(1),
    ],
    [1.8288, undefined, [], []],
  ],
])('%s governs', (_, rules, expected) => {
  expect(evaluate(rules)).toEqual(expected)
})

test('where more is stricter, the greatest value governs', () => {
  // The baseline lies between 10 and 12, so 10 is looser, and the sort runs downwards.
  const rules = [clearance(12), clearance(10), clearance(15)]
  expect(evaluate(rules, 'hotWorkClearanceRadiusM')).toEqual([15, 'rule of 15', [15, 12], [10]])
})

test.each([
  [{ projectId: 'tower' }, { projectId: 'tower', siteId: 'north' }, true],
  [{ projectId: 'tower' }, { projectId: 'bridge' }, false],
  [{ siteId: 'north' }, { projectId: 'bridge', siteId: 'north' }, true],
  [{ projectId: 'tower', siteId: 'north' }, { projectId: 'tower' }, false],
])('a rule bound to %o counts in %o: %s', (bound, scope, counts) => {
  // A value of 1 is stricter than the law, so the effective value shows whether the rule counted.
  expect(evaluate([rule(1, bound)], undefined, scope)[0]).toBe(counts ? 1 : 1.8288)
})

test('an activity has its own limits, in the order of the catalogue', () => {
  expect(evaluateLimits([], 'NOISE')).toEqual([])
  expect(evaluateLimits([], 'EXCAVATION').map(({ parameter }) => parameter.key)).toEqual([
    'protectiveSystemDepthM',
    'egressDepthTriggerM',
    'egressMaxTravelM',
    'spoilSetbackMinM',
  ])
  // The whole catalogue, so this number changes when a limit is added or removed.
  expect(evaluateLimits([])).toHaveLength(22)
})

test('a calculation keeps what governed it, in words that do not change with the reader', () => {
  const [governed, untouched] = toLimitSnapshot(evaluateLimits([rule(1.2)], 'WORKING_AT_HEIGHT'))
  expect(governed).toEqual({
    key: 'fallProtectionTriggerM',
    baseline: 1.8288,
    effective: 1.2,
    baselineSource: '29 CFR 1926.501(b)(1) - 6 ft (1.8 m)',
    governedBy: 'POLICY',
    ruleId: 'rule of 1.2',
    referenceTitle: 'Working at height',
    clause: '4.2',
  })
  // Missing details are stored as null, not undefined.
  expect(untouched).toMatchObject({
    governedBy: 'BASELINE',
    ruleId: null,
    referenceTitle: null,
    clause: null,
  })
})

test('limits are written short, with their unit', () => {
  const t = i18next.getFixedT('en', 'limits')
  // Rounded to thousandths: 1.0668 becomes 1067 / 1000, and 0.0004 becomes 0.
  const written = [1.0668, 10.668, 0.0004, 60].map((value) => formatLimitValue(value, 'm', t))
  expect(written).toEqual(['1.067 m', '10.668 m', '0 m', '60 m'])
})

test('every limit names its law in Arabic too, with the numeral on the right side of the dash', () => {
  const sources = GOVERNED_PARAMETERS.map((parameter) => baselineSourceText(parameter, 'ar-EG'))
  // After the dash comes either an Arabic letter or a right-to-left mark followed by a digit.
  expect(sources.filter((source) => !/ - (\u200F\d|[\u0621-\u064A])/.test(source))).toEqual([])
  // Four of the 22 sources have words right after the dash and need no mark.
  expect(sources.filter((source) => source.includes('\u200F'))).toHaveLength(18)
  const fallProtection = findGovernedParameter('fallProtectionTriggerM')!
  expect(baselineSourceText(fallProtection, 'en')).toBe(fallProtection.baselineSource)
})
