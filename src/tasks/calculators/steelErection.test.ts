/*
 * Checks which fall protection tier a height leads to, for connectors and others, and whether
 * enough bolts are in place. The heights sit on and just beside the two thresholds, where a wrong
 * comparison would show.
 */
import { expect, test } from 'vitest'
import { steelErectionBoltCheck, steelErectionFallProtection } from './steelErection'

/**
 * The four tuples hold the tier, guardrail, connector alternative and two-story caveat, in the
 * order in which the test unpacks them.
 */
const GENERAL = ['GENERAL_DUTY_BELOW_TRIGGER', false, false, false]
const CONNECTOR = ['CONNECTOR_ALTERNATE_PROTECTION', false, true, true]
const FULL_BELOW_30_FT = ['FULL_PROTECTION_REQUIRED', true, false, false]
const FULL = ['FULL_PROTECTION_REQUIRED', true, false, true]

// The trigger height itself already counts: 4.5 is below it, 4.572 is not. A connector keeps the
// alternative up to 9.143 and loses it at 9.144.
test.each([
  [4.5, false, {}, GENERAL],
  [4.5, true, {}, GENERAL],
  [4.572, false, {}, FULL_BELOW_30_FT],
  [4.572, true, {}, CONNECTOR],
  [9.143, true, {}, CONNECTOR],
  [9.144, true, {}, FULL],
  [9.144, false, {}, FULL],
  [2, false, { steelFallProtectionTriggerM: 1.8 }, FULL_BELOW_30_FT],
])('%s m up, connector %s, company limits %o', (heightM, isConnector, limits, expected) => {
  const [tier, requiresGuardrailOrEquivalent, connectorAlternateProtectionPermitted, twoStoryCaveatApplies] =
    expected
  expect(steelErectionFallProtection({ heightM, isConnector }, limits)).toEqual({
    tier,
    requiresGuardrailOrEquivalent,
    connectorAlternateProtectionPermitted,
    twoStoryCaveatApplies,
  })
})

// A cantilevered member asks for a review but leaves the required number of bolts unchanged.
test.each([
  ['SOLID_WEB', 1, false, 2, false],
  ['SOLID_WEB', 2, true, 2, true],
  ['DIAGONAL_BRACING', 1, false, 1, true],
  ['DIAGONAL_BRACING', 0, false, 1, false],
] as const)('%s with %s bolts', (memberType, boltsInstalled, isCantilevered, requiredBolts, compliant) => {
  expect(steelErectionBoltCheck({ memberType, boltsInstalled, isCantilevered })).toEqual({
    requiredBolts,
    compliant,
    requiresCompetentPersonReview: isCantilevered,
  })
})

// Both values are finite, so they get past the first check; 2.7 fails as a fraction and -1 by its
// sign.
test.each([2.7, -1])('%s bolts cannot be counted', (boltsInstalled) => {
  const inputs = { memberType: 'SOLID_WEB', boltsInstalled, isCantilevered: false } as const
  expect(() => steelErectionBoltCheck(inputs)).toThrow('boltsInstalled must be a non-negative integer.')
})
