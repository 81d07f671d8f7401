import { fixed, plain } from '../words'
import type { Describers } from './describers'

const PROTECTION = {
  REQUIRED_ENGINEER_DESIGN: 'requiredEngineer',
  REQUIRED_STANDARD_DESIGN: 'requiredStandard',
  NOT_REQUIRED_BELOW_THRESHOLD: 'notRequired',
} as const

export const excavation: Describers<
  'volume' | 'protectiveSystem' | 'maxSlope' | 'egress' | 'atmosphere' | 'spoilSetback'
> = {
  volume: ({ bankVolumeM3 }, { titled }) => [titled('volume', `${fixed(bankVolumeM3, 2)} m³`)],

  protectiveSystem: ({ requirement = 'NOT_REQUIRED_BELOW_THRESHOLD' }, { titled, say }) => [
    titled('protectiveSystem', say(PROTECTION[requirement])),
  ],

  maxSlope: ({ maxSlopeRatioHtoV, maxSlopeDegrees }, { titled }) => [
    titled('maxSlope', `${plain(maxSlopeRatioHtoV)}H:1V (${plain(maxSlopeDegrees)}°)`),
  ],

  egress: ({ egressRequired, maxLateralTravelM }, { titled, say }) => [
    titled(
      'egress',
      egressRequired
        ? say('egressRequired', { distance: plain(maxLateralTravelM) })
        : say('egressNotRequired'),
    ),
  ],

  atmosphere: ({ depthTriggersEvaluation = false }, { titled, tell }) => [
    titled(
      'atmosphere',
      tell(
        depthTriggersEvaluation ? 'atmosphereTriggered' : 'atmosphereNotTriggered',
        String(depthTriggersEvaluation),
      ),
    ),
  ],

  spoilSetback: ({ compliant, minimumRequiredM }, { titled, tell }) => {
    const minimum = plain(minimumRequiredM)
    return [
      titled(
        'spoilSetback',
        compliant
          ? tell('spoilCompliant', `OK (min ${minimum} m)`, { minimum })
          : tell('spoilNonCompliant', `non-compliant (min ${minimum} m)`, { minimum }),
      ),
    ]
  },
}
