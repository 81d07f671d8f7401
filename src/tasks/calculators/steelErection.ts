import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtLeast, isBelow } from './comparisons'

/** For connectors the rule says two stories or 30 ft, whichever is less. */
const CONNECTOR_LIMIT_M = 9.144

type FallProtectionTier =
  | 'GENERAL_DUTY_BELOW_TRIGGER'
  | 'CONNECTOR_ALTERNATE_PROTECTION'
  | 'FULL_PROTECTION_REQUIRED'

function tierFor(heightM: number, isConnector: boolean, triggerM: number): FallProtectionTier {
  if (isBelow(heightM, triggerM)) return 'GENERAL_DUTY_BELOW_TRIGGER'
  if (isConnector && isBelow(heightM, CONNECTOR_LIMIT_M)) return 'CONNECTOR_ALTERNATE_PROTECTION'
  return 'FULL_PROTECTION_REQUIRED'
}

/** How people on the steel are kept from falling, 29 CFR 1926.760(a) and (b). */
export function steelErectionFallProtection(
  { heightM, isConnector }: { heightM: number; isConnector: boolean },
  { steelFallProtectionTriggerM = LAW.steelFallProtectionTriggerM }: GoverningValues = {},
) {
  check({ heightM }, 'must be a finite number', 'must be zero or a positive number')
  const tier = tierFor(heightM, isConnector, steelFallProtectionTriggerM)
  const asConnector = tier === 'CONNECTOR_ALTERNATE_PROTECTION'
  return {
    tier,
    requiresGuardrailOrEquivalent: tier === 'FULL_PROTECTION_REQUIRED',
    connectorAlternateProtectionPermitted: asConnector,
    // Two stories can be less than 30 ft, so a connector's own tier is where the stories must be counted.
    twoStoryCaveatApplies: asConnector || isAtLeast(heightM, CONNECTOR_LIMIT_M),
  }
}

type MemberType = 'SOLID_WEB' | 'DIAGONAL_BRACING'

interface BoltCheckInputs {
  memberType: MemberType
  boltsInstalled: number
  isCantilevered: boolean
}

/** Whether the hoisting line may be released, 29 CFR 1926.756(a) to (c). */
export function steelErectionBoltCheck({ memberType, boltsInstalled, isCantilevered }: BoltCheckInputs) {
  check({ boltsInstalled }, 'must be a finite number')
  if (!Number.isInteger(boltsInstalled) || boltsInstalled < 0) {
    throw new Error('boltsInstalled must be a non-negative integer.')
  }
  const requiredBolts = memberType === 'DIAGONAL_BRACING' ? 1 : 2
  return {
    requiredBolts,
    compliant: boltsInstalled >= requiredBolts,
    requiresCompetentPersonReview: isCantilevered,
  }
}
