/*
 * Varies one 20 A receptacle that falls under the GFCI rule and has no protection, and checks the
 * verdict together with its wording. Then it fixes the order in which bad numbers are reported.
 */
import { expect, test } from 'vitest'
import { gfciCompliance } from './electrical'

const RECEPTACLE = {
  voltage: 120,
  amperage: 20,
  singlePhase: true,
  isPermanentWiring: false,
  hasGfciProtection: false,
  hasAssuredGroundingProgram: false,
}

/**
 * With both kinds of protection in place the text must be this one, so the GFCI is looked at
 * before the grounding programme.
 */
const GFCI = 'Compliant: GFCI protection is installed on this receptacle.'
const PROGRAM = /^Compliant: covered by a real, documented Assured .* instead of GFCI\.$/
const UNPROTECTED = /^Not compliant: this receptacle needs GFCI protection, or .* covering it\.$/
/**
 * Belongs to receptacles that the rule does not cover. Their verdict is null rather than false,
 * even where a GFCI is fitted, as in the 240 V case.
 */
const OUTSIDE = /^1926\.404\(b\)\(1\)\(ii\) applies specifically to .* controls still apply\)\.$/

test.each([
  [{}, true, false, UNPROTECTED],
  [{ amperage: 15 }, true, false, UNPROTECTED],
  [{ hasAssuredGroundingProgram: true }, true, true, PROGRAM],
  [{ hasGfciProtection: true, hasAssuredGroundingProgram: true }, true, true, GFCI],
  [{ voltage: 240, hasGfciProtection: true }, false, null, OUTSIDE],
  [{ singlePhase: false }, false, null, OUTSIDE],
  [{ amperage: 30 }, false, null, OUTSIDE],
  [{ isPermanentWiring: true }, false, null, OUTSIDE],
])('a receptacle with %o', (inputs, ruleApplies, compliant, reason) => {
  expect(gfciCompliance({ ...RECEPTACLE, ...inputs })).toEqual({
    ruleApplies,
    compliant,
    reason: expect.stringMatching(reason),
  })
})

// In the first case voltage is bad as well and stands first, yet amperage is named: both numbers
// must be finite before either is tested for being positive.
test.each([
  [{ voltage: 0, amperage: NaN }, 'amperage must be a finite number.'],
  [{ voltage: 0 }, 'voltage must be a positive number.'],
])('%o is refused', (inputs, message) => {
  expect(() => gfciCompliance({ ...RECEPTACLE, ...inputs })).toThrow(message)
})
