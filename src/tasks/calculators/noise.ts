/*
 * Adds up the share of permissible time that each segment of a day uses, and judges the sum
 * against 1. The segments are checked before anything is added. Time below the table's lowest
 * level is counted apart, and a level above its highest fails the day however short it was. A
 * peak, if given, gets its own verdict and does not change that of the exposure.
 */
import { check } from './check'
import { isAtMost } from './comparisons'
import { exceedOneDay } from './dayOfWork'

/** 29 CFR 1926.52, Table D-2: how many hours a day each sound level in dBA may last. */
const TABLE_D2_HOURS: Record<number, number> = {
  90: 8,
  92: 6,
  95: 4,
  97: 3,
  100: 2,
  102: 1.5,
  105: 1,
  110: 0.5,
  115: 0.25,
}
const LOWEST_TABLE_LEVEL_DBA = 90
const HIGHEST_TABLE_LEVEL_DBA = 115
const IMPULSE_PEAK_DB = 140

/** Between the table's levels the hours halve with every 5 dBA. */
const permissibleHours = (levelDba: number) =>
  TABLE_D2_HOURS[levelDba] ?? 8 / 2 ** ((levelDba - LOWEST_TABLE_LEVEL_DBA) / 5)

interface NoiseSegment {
  levelDba: number
  hours: number
}

interface NoiseInputs {
  segments: readonly NoiseSegment[]
  impulsePeakDb?: number | null
}

function checkSegments(segments: readonly NoiseSegment[]) {
  if (segments.length === 0) throw new Error('At least one noise segment is required.')
  for (const { levelDba, hours } of segments) {
    check({ levelDba }, 'must be zero or a positive number')
    check({ hours }, 'must be a positive number')
  }
  // Runs after each segment's hours were checked, so a negative entry is refused by name instead
  // of lowering the total.
  if (exceedOneDay(segments)) throw new Error('Total segment hours cannot exceed 24.')
}

function judgePeak(impulsePeakDb: number) {
  check({ impulsePeakDb }, 'must be zero or a positive number')
  return { impulsePeakCompliant: isAtMost(impulsePeakDb, IMPULSE_PEAK_DB) }
}

/** A day's noise against 29 CFR 1926.52(d), and its loudest bang against (e). */
export function noiseExposure({ segments, impulsePeakDb }: NoiseInputs) {
  checkSegments(segments)
  let exposureFraction = 0
  let excludedHoursBelow90 = 0
  let exceedsHighestTableLevel = false
  // The fraction takes in levels from 90 to 115, both included: 4 hours at 95 dBA add 4/4, and
  // 0.25 hours at 115 add a full 1.
  for (const { levelDba, hours } of segments) {
    if (levelDba < LOWEST_TABLE_LEVEL_DBA) excludedHoursBelow90 += hours
    else if (levelDba > HIGHEST_TABLE_LEVEL_DBA) exceedsHighestTableLevel = true
    else exposureFraction += hours / permissibleHours(levelDba)
  }
  // The separate flag is needed because hours above 115 dBA add nothing to the fraction, which
  // could otherwise look compliant at 0. A fraction of exactly 1 passes.
  const exposureCompliant = !exceedsHighestTableLevel && isAtMost(exposureFraction, 1)
  return {
    exposureFraction,
    excludedHoursBelow90,
    exceedsHighestTableLevel,
    exposureCompliant,
    hearingConservationProgramRequired: !exposureCompliant,
    ...(impulsePeakDb != null && judgePeak(impulsePeakDb)),
  }
}
