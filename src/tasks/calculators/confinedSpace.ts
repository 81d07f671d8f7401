/*
 * Turns gas readings and observed hazards of a space into a permit decision together with the
 * codes that explain it. Readings are checked first, then compared with the governing limits,
 * which come from the law unless the caller passes others. The atmosphere codes are found before
 * the overall reasons, because any of them makes the atmosphere one of those reasons. Entry depth
 * takes no part in the permit decision and settles the retrieval device alone.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove, isBelow } from './comparisons'

/**
 * Exactly 5 ft, at 0.3048 m to the foot. Company limits do not replace it.
 */
const FEET_5_M = 1.524

interface ConfinedSpaceInputs {
  measuredOxygenPercent: number
  measuredFlammablePercentOfLfl: number
  hasEngulfmentPotential: boolean
  hasConfigurationHazard: boolean
  hasOtherRecognizedHazard: boolean
  entryDepthM: number
}

/** The codes that are true, in their order. */
const whichApply = <Code extends string>(codes: Record<Code, boolean>) =>
  (Object.keys(codes) as Code[]).filter((code) => codes[code])

/**
 * Throws at the first bad reading. The three yes-or-no hazards are not looked at here.
 */
function checkReadings({
  measuredOxygenPercent,
  measuredFlammablePercentOfLfl,
  entryDepthM,
}: ConfinedSpaceInputs) {
  // Finiteness goes first because NaN is neither below 0 nor above 100 and would slip through the
  // range test that follows.
  check({ measuredOxygenPercent, measuredFlammablePercentOfLfl, entryDepthM }, 'must be a finite number')
  if (measuredOxygenPercent < 0 || measuredOxygenPercent > 100) {
    throw new Error('measuredOxygenPercent must be between 0 and 100.')
  }
  check({ measuredFlammablePercentOfLfl, entryDepthM }, 'must not be negative')
}

/** Whether entry needs a permit, by the definitions of 29 CFR 1926.1202. A reading on a limit is acceptable. */
export function confinedSpaceDetermination(
  inputs: ConfinedSpaceInputs,
  {
    oxygenMinPercent = LAW.oxygenMinPercent,
    oxygenMaxPercent = LAW.oxygenMaxPercent,
    flammableLflTriggerPercent = LAW.flammableLflTriggerPercent,
  }: GoverningValues = {},
) {
  checkReadings(inputs)
  // The order of the keys is the order of the codes in the result. With a minimum of 19.5, a
  // reading of 19.4 gives OXYGEN_DEFICIENT, while 19.5 gives nothing.
  const atmosphereHazardReasons = whichApply({
    OXYGEN_DEFICIENT: isBelow(inputs.measuredOxygenPercent, oxygenMinPercent),
    OXYGEN_ENRICHED: isAbove(inputs.measuredOxygenPercent, oxygenMaxPercent),
    FLAMMABLE_EXCEEDS_LFL_TRIGGER: isAbove(inputs.measuredFlammablePercentOfLfl, flammableLflTriggerPercent),
  })
  const atmosphereHazardous = atmosphereHazardReasons.length > 0
  // However many atmosphere codes there are, they count as one reason here: 5 % oxygen with 80 %
  // of the LFL gives two codes above but a single HAZARDOUS_ATMOSPHERE.
  const reasons = whichApply({
    HAZARDOUS_ATMOSPHERE: atmosphereHazardous,
    ENGULFMENT_POTENTIAL: inputs.hasEngulfmentPotential,
    CONFIGURATION_HAZARD: inputs.hasConfigurationHazard,
    OTHER_RECOGNIZED_HAZARD: inputs.hasOtherRecognizedHazard,
  })
  return {
    isPermitRequiredConfinedSpace: reasons.length > 0,
    reasons,
    atmosphereHazardous,
    atmosphereHazardReasons,
    requiresMechanicalRetrievalDevice: isAbove(inputs.entryDepthM, FEET_5_M),
  }
}
