/*
 * Describes masonry zones, demolition chutes, sling tension and manual lifts. The main figure is
 * stated first, and the judgement on it is linked back with `withMeasure`, so the same statement
 * object is used in both places. Where a result could not be judged, the figure stands without
 * that judgement.
 */
import { as, plain, withMeasure } from '../words'
import type { Describers } from './describers'

/**
 * A moderate lift is left to somebody's decision: in the tests 20 kg gives MET, and 40 kg with the
 * same hands gives DECIDE.
 */
const LIFT_VERDICTS = { ACCEPTABLE: 'MET', MODERATE: 'DECIDE', HIGH: 'NOT_MET' } as const

export const structureAndLoad: Describers<
  'masonryAccessZone' | 'demolitionChuteSafety' | 'slingTension' | 'nioshLift'
> = {
  masonryAccessZone: (
    { requiredZoneDistanceM, additionalBracingRequired, compliant },
    { measured, say, judged },
  ) => {
    const distance = plain(requiredZoneDistanceM)
    const zone = measured('requiredZoneDistance', `${distance} m`, { distance })
    // Without an established distance nothing can be judged, so the zone itself becomes the thing
    // to provide. Once `compliant` is known, the zone carries no verdict and the judged statement
    // does.
    return [
      as(compliant == null ? 'TO_PROVIDE' : undefined, zone),
      additionalBracingRequired && as('TO_PROVIDE', say('additionalBracingRequired')),
      withMeasure(zone, judged(compliant, 'zoneCompliant', 'zoneNonCompliant')),
    ]
  },

  demolitionChuteSafety: (result, { needed, say }) => [
    needed(result.enclosedChuteRequired, 'deEnclosedChuteRequired', 'deEnclosedChuteNotRequired'),
    result.chuteSectionMustBeFullyEnclosed && as('TO_PROVIDE', say('deChuteMustBeFullyEnclosed')),
    result.requiresControlledDischargeGate && as('TO_PROVIDE', say('deControlledGateRequired')),
  ],

  // A null `compliant` gives no verdict here; the unjudged lines supply TO_PROVIDE and ask for the
  // capacity.
  slingTension: (
    { tensionPerLegKg, requiresEngineeringApproval, compliant },
    { t, measured, say, judged },
  ) => {
    const tension = plain(tensionPerLegKg)
    const load = measured('slingTension', `${tension} kg/${t('leg')}`, { tension })
    return [
      load,
      requiresEngineeringApproval && as('DECIDE', say('engineeringApprovalRequired')),
      withMeasure(load, judged(compliant, 'compliantWithRatedCapacity', 'exceedsRatedCapacity')),
    ]
  },

  nioshLift: (result, { t, titled, tell, say }) => {
    const limit = plain(result.recommendedWeightLimitKg)
    // Out of range, words take the place of the number, and the same text goes into both wordings
    // below.
    const index = result.outOfRange ? say('outOfRange') : plain(result.liftingIndex)
    const { riskCategory } = result
    const lift = tell('liftingIndex', `${t('liftingIndex')} ${index}`, { index })
    return [
      titled(
        'nioshLift',
        tell('recommendedWeightLimit', `${t('recommendedWeightLimit')} ${limit} kg`, { limit }),
      ),
      lift,
      riskCategory && withMeasure(lift, as(LIFT_VERDICTS[riskCategory], t(`riskCategory.${riskCategory}`))),
    ]
  },
}
