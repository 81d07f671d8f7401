/*
 * Puts excavation results into words, one entry per kind of result, each built from the result's
 * fields and the wording helpers it is handed. Volume and slope only inform; the other four wrap
 * their sentence in `as` to attach a verdict. Three of those take the verdict from a need, through
 * `ifNeeded`, and the spoil setback takes it from compliance.
 */
import { as, fixed, plain } from '../words'
import type { Describers } from './describers'

const PROTECTION = {
  REQUIRED_ENGINEER_DESIGN: 'requiredEngineer',
  REQUIRED_STANDARD_DESIGN: 'requiredStandard',
  NOT_REQUIRED_BELOW_THRESHOLD: 'notRequired',
} as const

/**
 * A missing flag counts as not needed, so undefined gives MET just as false does.
 */
const ifNeeded = (isNeeded: boolean | undefined) => (isNeeded ? 'TO_PROVIDE' : 'MET')

export const excavation: Describers<
  'volume' | 'protectiveSystem' | 'maxSlope' | 'egress' | 'atmosphere' | 'spoilSetback'
> = {
  volume: ({ bankVolumeM3 }, { titled }) => [titled('volume', `${fixed(bankVolumeM3, 2)} m³`)],

  // The default covers a result stored without a requirement: it reads as not required and MET,
  // and the lookup in PROTECTION still finds a key.
  protectiveSystem: ({ requirement = 'NOT_REQUIRED_BELOW_THRESHOLD' }, { titled, say }) => [
    as(
      ifNeeded(requirement !== 'NOT_REQUIRED_BELOW_THRESHOLD'),
      titled('protectiveSystem', say(PROTECTION[requirement])),
    ),
  ],

  maxSlope: ({ maxSlopeRatioHtoV, maxSlopeDegrees }, { titled }) => [
    titled('maxSlope', `${plain(maxSlopeRatioHtoV)}H:1V (${plain(maxSlopeDegrees)}°)`),
  ],

  egress: ({ egressRequired, maxLateralTravelM }, { titled, say }) => [
    as(
      ifNeeded(egressRequired),
      titled(
        'egress',
        egressRequired
          ? say('egressRequired', { distance: plain(maxLateralTravelM) })
          : say('egressNotRequired'),
      ),
    ),
  ],

  atmosphere: ({ depthTriggersEvaluation }, { t, titled, tell }) => [
    as(
      ifNeeded(depthTriggersEvaluation),
      titled(
        'atmosphere',
        depthTriggersEvaluation
          ? tell('atmosphereTriggered', t('airTestNeeded'))
          : tell('atmosphereNotTriggered', t('airTestNotNeeded')),
      ),
    ),
  ],

  // A missing `compliant` lands on NOT_MET here, whereas a missing need above lands on MET.
  spoilSetback: ({ compliant, minimumRequiredM }, { t, titled }) => [
    as(
      compliant ? 'MET' : 'NOT_MET',
      titled(
        'spoilSetback',
        t(compliant ? 'reportResult.spoilCompliant' : 'reportResult.spoilNonCompliant', {
          minimum: plain(minimumRequiredM),
        }),
      ),
    ),
  ],
}
