/*
 * Looks up the clearance for a voltage, works out the distance at which planning begins, and
 * compares a planned approach with both if one is given. Inputs are checked before the lookup, and
 * a voltage beyond the table ends the work early with a single flag. The governing value for the
 * trigger is in metres and the table in feet, so both distances are reported in both units.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAtLeast, isBelow } from './comparisons'

const METRES_PER_FOOT = 0.3048

/** 29 CFR 1926.1408, Table A: up to these kilovolts, keep this many feet away. */
const TABLE_A = [
  { upToKv: 50, feet: 10 },
  { upToKv: 200, feet: 15 },
  { upToKv: 350, feet: 20 },
  { upToKv: 500, feet: 25 },
  { upToKv: 750, feet: 35 },
  { upToKv: 1000, feet: 45 },
]

/** 29 CFR 1926.1409(a): above 350 kV the distance at which planning begins grows to 50 ft. */
const HIGH_VOLTAGE_KV = 350
/**
 * Replaces the governing trigger above 350 kV, even if a company has set a wider one.
 */
const HIGH_VOLTAGE_TRIGGER_FT = 50

interface PowerLineResult {
  requiresUtilityOrEngineerDetermination: boolean
  tableAClearanceFt: number
  tableAClearanceM: number
  planningTriggerFt: number
  planningTriggerM: number
  withinPlanningTrigger: boolean
  clearanceCompliant: boolean
}

/** How near equipment and load may come to an overhead line. */
export function powerLineClearance(
  { voltageKv, plannedClosestApproachM }: { voltageKv: number; plannedClosestApproachM?: number | null },
  { powerLinePlanningTriggerM = LAW.powerLinePlanningTriggerM }: GoverningValues = {},
): Partial<PowerLineResult> {
  check({ voltageKv }, 'must be a positive number')
  if (plannedClosestApproachM != null) check({ plannedClosestApproachM }, 'must be zero or a positive number')
  // The first matching band wins, so the table must stay sorted by rising voltage. 50 kV takes 10
  // ft, and 50.5 kV passes over that band and takes 15 ft.
  const band = TABLE_A.find(({ upToKv }) => voltageKv <= upToKv)
  if (!band) return { requiresUtilityOrEngineerDetermination: true }
  // A governing trigger of 7.62 m becomes 25 ft here and is turned back into metres below.
  const planningTriggerFt =
    voltageKv > HIGH_VOLTAGE_KV ? HIGH_VOLTAGE_TRIGGER_FT : powerLinePlanningTriggerM / METRES_PER_FOOT
  const tableAClearanceM = band.feet * METRES_PER_FOOT
  const planningTriggerM = planningTriggerFt * METRES_PER_FOOT
  // The two verdicts differ at the edge: an approach equal to the trigger is outside it, while one
  // equal to the clearance complies. At 100 kV with a trigger of 6.096 m, an approach of 5 m is
  // within the trigger and still keeps the 4.572 m of clearance.
  return {
    requiresUtilityOrEngineerDetermination: false,
    tableAClearanceFt: band.feet,
    tableAClearanceM,
    planningTriggerFt,
    planningTriggerM,
    ...(plannedClosestApproachM != null && {
      withinPlanningTrigger: isBelow(plannedClosestApproachM, planningTriggerM),
      clearanceCompliant: isAtLeast(plannedClosestApproachM, tableAClearanceM),
    }),
  }
}
