import { plain } from '../words'
import type { Describers } from './describers'

export const structureAndLoad: Describers<
  'masonryAccessZone' | 'demolitionChuteSafety' | 'slingTension' | 'nioshLift'
> = {
  masonryAccessZone: (
    { requiredZoneDistanceM, additionalBracingRequired, compliant },
    { measured, say, judged },
  ) => {
    const distance = plain(requiredZoneDistanceM)
    return [
      measured('requiredZoneDistance', `${distance} m`, { distance }),
      additionalBracingRequired && say('additionalBracingRequired'),
      judged(compliant, 'zoneCompliant', 'zoneNonCompliant'),
    ]
  },

  demolitionChuteSafety: (result, { judged, say }) => [
    judged(result.enclosedChuteRequired, 'deEnclosedChuteRequired', 'deEnclosedChuteNotRequired'),
    result.chuteSectionMustBeFullyEnclosed && say('deChuteMustBeFullyEnclosed'),
    result.requiresControlledDischargeGate && say('deControlledGateRequired'),
  ],

  slingTension: (
    { tensionPerLegKg, requiresEngineeringApproval, compliant },
    { t, measured, say, judged },
  ) => {
    const tension = plain(tensionPerLegKg)
    return [
      measured('slingTension', `${tension} kg/${t('leg')}`, { tension }),
      requiresEngineeringApproval && say('engineeringApprovalRequired'),
      judged(compliant, 'compliantWithRatedCapacity', 'exceedsRatedCapacity'),
    ]
  },

  nioshLift: (result, { t, onCard, titled, tell, say }) => {
    const limit = plain(result.recommendedWeightLimitKg)
    const index = result.outOfRange ? say('outOfRange') : plain(result.liftingIndex)
    const { riskCategory } = result
    return [
      titled(
        'nioshLift',
        tell('recommendedWeightLimit', `${t('recommendedWeightLimit')} ${limit} kg`, { limit }),
      ),
      tell('liftingIndex', `${t('liftingIndex')} ${index}`, { index }),
      onCard && riskCategory ? t(`riskCategory.${riskCategory}`) : riskCategory,
    ]
  },
}
