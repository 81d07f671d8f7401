import { check } from './check'
import { isAbove, isAtLeast, rounded } from './comparisons'

const FEET_4_M = 1.2192
const FEET_8_M = 2.4384

/** The zone kept free beside a wall that cannot stand alone yet, 29 CFR 1926.706: its height and 4 ft. */
export function masonryAccessZone({
  wallHeightM,
  establishedZoneDistanceM,
}: {
  wallHeightM: number
  establishedZoneDistanceM?: number | null
}) {
  check({ wallHeightM }, 'must be a finite number', 'must be a positive number')
  if (establishedZoneDistanceM != null) check({ establishedZoneDistanceM }, 'must be a finite number')
  const requiredZoneDistanceM = wallHeightM + FEET_4_M
  return {
    requiredZoneDistanceM: rounded(requiredZoneDistanceM, 3),
    additionalBracingRequired: isAbove(wallHeightM, FEET_8_M),
    compliant:
      establishedZoneDistanceM == null ? null : isAtLeast(establishedZoneDistanceM, requiredZoneDistanceM),
  }
}
