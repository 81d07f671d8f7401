import { fixed, plain } from '../words'
import type { Describers } from './describers'

export const fallAndAccess: Describers<
  | 'fallProtectionTrigger'
  | 'fallClearance'
  | 'steelErectionFallProtection'
  | 'steelErectionBoltCheck'
  | 'ladderSetupCompliance'
  | 'scaffoldCompliance'
> = {
  fallProtectionTrigger: ({ workingHeightM, fallProtectionRequired, triggerM }, { t }) => [
    `${t('workingHeightLabel')}: ${plain(workingHeightM)} m`,
    t(fallProtectionRequired ? 'fallProtectionRequiredAt' : 'fallProtectionNotRequiredBelow', {
      trigger: plain(triggerM),
    }),
  ],

  fallClearance: (result, { t, titled, tell, say }) => {
    const clearance = plain(result.requiredClearanceM)
    const margin = plain(result.marginM)
    const state = result.compliant ? 'clearanceCompliant' : 'clearanceNonCompliant'
    return [
      titled(
        'fallClearance',
        tell('requiredClearance', `${t('requiredClearance')} ${clearance} m`, { clearance }),
      ),
      tell(state, `${t(state)} (${t('margin')} ${margin} m)`, { margin }),
      result.freeFallExceedsOshaLimit && say('freeFallExceedsLimit'),
      result.decelerationDistanceExceedsOshaLimit && say('decelerationExceedsLimit'),
    ]
  },

  steelErectionFallProtection: ({ tier, twoStoryCaveatApplies }, { titled, coded, say }) => [
    titled('seFallProtectionTier', tier ? coded(`seTier.${tier}`) : ''),
    twoStoryCaveatApplies && say('seTwoStoryCaveat'),
  ],

  steelErectionBoltCheck: (
    { requiredBolts, compliant, requiresCompetentPersonReview },
    { measured, judged, say },
  ) => [
    measured('seRequiredBolts', plain(requiredBolts), { bolts: plain(requiredBolts) }),
    judged(compliant, 'seBoltsCompliant', 'seBoltsNonCompliant'),
    requiresCompetentPersonReview && say('seCompetentPersonReview'),
  ],

  ladderSetupCompliance: (result, { t, measured, judged }) => {
    const distance = fixed(result.requiredBaseDistanceM, 2)
    const angle = fixed(result.actualAngleFromHorizontalDeg, 1)
    const capacity = fixed(result.minimumRequiredCapacityKg, 1)
    return [
      result.baseSetupCompliant != null &&
        measured('lsRequiredBaseDistance', `${distance} m (${t('lsActualAngle')} ${angle}°)`, {
          distance,
          angle,
        }),
      judged(result.baseSetupCompliant, 'lsBaseCompliant', 'lsBaseNonCompliant'),
      judged(result.landingExtensionCompliant, 'lsLandingCompliant', 'lsLandingNonCompliant'),
      result.loadCapacityCompliant != null && measured('lsMinimumCapacity', `${capacity} kg`, { capacity }),
      judged(result.loadCapacityCompliant, 'lsCapacityCompliant', 'lsCapacityNonCompliant'),
    ]
  },

  scaffoldCompliance: (result, { measured, judged, say }) => {
    const capacity = plain(result.minimumRequiredCapacityKg)
    return [
      measured('minimumRequiredCapacity', `${capacity} kg`, { capacity }),
      judged(result.capacityCompliant, 'capacityCompliant', 'capacityNonCompliant'),
      result.fallProtectionRequired && say('fallProtectionRequiredScaffold'),
      result.ladderOrStairAccessRequired && say('ladderAccessRequired'),
    ]
  },
}
