/*
 * Describes results on falls, steel erection, ladders and scaffolds. Numbers are formatted first
 * and then passed both inside the full text and as named values, so that either wording can show
 * the same figure. Verdicts come from `as` directly or from `judged`, and extra duties follow as
 * statements of their own.
 */
import { as, fixed, plain, withMeasure } from '../words'
import type { Describers } from './describers'

export const fallAndAccess: Describers<
  | 'fallProtectionTrigger'
  | 'fallClearance'
  | 'steelErectionFallProtection'
  | 'steelErectionBoltCheck'
  | 'ladderSetupCompliance'
  | 'scaffoldCompliance'
> = {
  fallProtectionTrigger: ({ workingHeightM, fallProtectionRequired, triggerM }, { t, asked }) => [
    `${asked('workingHeightLabel')}: ${plain(workingHeightM)} m`,
    as(
      fallProtectionRequired ? 'TO_PROVIDE' : 'MET',
      t(fallProtectionRequired ? 'fallProtectionRequiredAt' : 'fallProtectionNotRequiredBelow', {
        trigger: plain(triggerM),
      }),
    ),
  ],

  // The margin only means something against the required clearance, so the verdict is tied to that
  // statement with `withMeasure`. The two limit checks stand apart and can add NOT_MET even where
  // the clearance itself is enough.
  fallClearance: (result, { t, titled, tell, say }) => {
    const clearance = plain(result.requiredClearanceM)
    const margin = plain(result.marginM)
    // One key serves twice: it names the statement for `tell` and is translated inside the longer
    // text.
    const state = result.compliant ? 'clearanceCompliant' : 'clearanceNonCompliant'
    const required = titled(
      'fallClearance',
      tell('requiredClearance', `${t('requiredClearance')} ${clearance} m`, { clearance }),
    )
    return [
      required,
      withMeasure(
        required,
        as(
          result.compliant ? 'MET' : 'NOT_MET',
          tell(state, `${t(state)} (${t('margin')} ${margin} m)`, { margin }),
        ),
      ),
      result.freeFallExceedsOshaLimit && as('NOT_MET', say('freeFallExceedsLimit')),
      result.decelerationDistanceExceedsOshaLimit && as('NOT_MET', say('decelerationExceedsLimit')),
    ]
  },

  // Only the tier below the trigger is MET. Every other tier, and a missing one, is TO_PROVIDE.
  // The two-story caveat carries no verdict and leaves the overall one alone.
  steelErectionFallProtection: ({ tier, twoStoryCaveatApplies }, { titled, coded, say }) => [
    as(
      tier === 'GENERAL_DUTY_BELOW_TRIGGER' ? 'MET' : 'TO_PROVIDE',
      titled('seFallProtectionTier', tier ? coded(`seTier.${tier}`) : ''),
    ),
    twoStoryCaveatApplies && say('seTwoStoryCaveat'),
  ],

  // The review adds DECIDE, which ranks above MET: two bolts on a cantilevered beam comply and
  // still end as DECIDE.
  steelErectionBoltCheck: (
    { requiredBolts, compliant, requiresCompetentPersonReview },
    { measured, judged, say },
  ) => [
    judged(
      compliant,
      'seBoltsCompliant',
      'seBoltsNonCompliant',
      measured('seRequiredBolts', plain(requiredBolts), { bolts: plain(requiredBolts) }),
    ),
    requiresCompetentPersonReview && as('DECIDE', say('seCompetentPersonReview')),
  ],

  // Base, landing and capacity are judged separately, because a form may answer just one of them.
  // With only a landing extension of 1 m the result is still MET, and the gap is named among the
  // unjudged lines.
  ladderSetupCompliance: (result, { t, measured, judged }) => {
    const distance = fixed(result.requiredBaseDistanceM, 2)
    const angle = fixed(result.actualAngleFromHorizontalDeg, 1)
    const capacity = fixed(result.minimumRequiredCapacityKg, 1)
    return [
      judged(
        result.baseSetupCompliant,
        'lsBaseCompliant',
        'lsBaseNonCompliant',
        measured('lsRequiredBaseDistance', `${distance} m (${t('lsActualAngle')} ${angle}°)`, {
          distance,
          angle,
        }),
      ),
      judged(result.landingExtensionCompliant, 'lsLandingCompliant', 'lsLandingNonCompliant'),
      judged(
        result.loadCapacityCompliant,
        'lsCapacityCompliant',
        'lsCapacityNonCompliant',
        measured('lsMinimumCapacity', `${capacity} kg`, { capacity }),
      ),
    ]
  },

  // Compliant capacity does not settle the matter: a required fall protection or access adds
  // TO_PROVIDE, which outranks MET.
  scaffoldCompliance: (result, { measured, judged, say }) => {
    const capacity = plain(result.minimumRequiredCapacityKg)
    return [
      judged(
        result.capacityCompliant,
        'capacityCompliant',
        'capacityNonCompliant',
        measured('minimumRequiredCapacity', `${capacity} kg`, { capacity }),
      ),
      result.fallProtectionRequired && as('TO_PROVIDE', say('fallProtectionRequiredScaffold')),
      result.ladderOrStairAccessRequired && as('TO_PROVIDE', say('ladderAccessRequired')),
    ]
  },
}
