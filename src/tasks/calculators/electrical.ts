/*
 * Sorts a receptacle into one of four fixed results. The numbers are checked first, then whether
 * the rule covers the receptacle at all, and only after that its protection. Each result is a
 * shared constant handed out by reference, so a caller must not change what it gets, or later
 * calls would return the changed text or verdict.
 */
import { check } from './check'

interface ReceptacleInputs {
  voltage: number
  amperage: number
  singlePhase: boolean
  isPermanentWiring: boolean
  hasGfciProtection: boolean
  hasAssuredGroundingProgram: boolean
}

/**
 * A compliant of null goes together with ruleApplies false, so test for null before reading a
 * falsy value as a violation.
 */
interface GfciResult {
  ruleApplies: boolean
  /** null when the rule says nothing about this receptacle. */
  compliant: boolean | null
  reason: string
}

/**
 * The satisfies clause checks each entry against GfciResult but keeps the key names, so a misspelt
 * RESULTS key does not compile.
 */
const RESULTS = {
  outsideTheRule: {
    ruleApplies: false,
    compliant: null,
    reason:
      '1926.404(b)(1)(ii) applies specifically to 120V single-phase 15/20A receptacles not part of permanent building wiring - this receptacle falls outside that specific rule (other electrical-safety controls still apply).',
  },
  gfci: {
    ruleApplies: true,
    compliant: true,
    reason: 'Compliant: GFCI protection is installed on this receptacle.',
  },
  groundingProgram: {
    ruleApplies: true,
    compliant: true,
    reason:
      'Compliant: covered by a real, documented Assured Equipment Grounding Conductor Program instead of GFCI.',
  },
  unprotected: {
    ruleApplies: true,
    compliant: false,
    reason:
      'Not compliant: this receptacle needs GFCI protection, or the employer must implement a real Assured Equipment Grounding Conductor Program covering it.',
  },
} satisfies Record<string, GfciResult>

/**
 * The comparisons are exact, without tolerance: these are nominal ratings, not measurements, so
 * 121 V or 16 A fall outside the rule.
 */
const fallsUnderRule = ({ voltage, amperage, singlePhase, isPermanentWiring }: ReceptacleInputs) =>
  voltage === 120 && singlePhase && (amperage === 15 || amperage === 20) && !isPermanentWiring

/** Whether a receptacle on site protects from shocks as 29 CFR 1926.404(b)(1) asks. */
export function gfciCompliance(receptacle: ReceptacleInputs): GfciResult {
  const { voltage, amperage } = receptacle
  // Two calls rather than one with both rules: for 0 V and NaN A a single call would stop at
  // voltage, while this order first reports that amperage is not finite.
  check({ voltage, amperage }, 'must be a finite number')
  check({ voltage, amperage }, 'must be a positive number')
  // Must come before the protection tests, or a 240 V receptacle with a GFCI would be called
  // compliant with a rule that does not cover it.
  if (!fallsUnderRule(receptacle)) return RESULTS.outsideTheRule
  if (receptacle.hasGfciProtection) return RESULTS.gfci
  return receptacle.hasAssuredGroundingProgram ? RESULTS.groundingProgram : RESULTS.unprotected
}
