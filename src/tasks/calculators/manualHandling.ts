import { check } from './check'
import { isAtMost, isBelow, rounded } from './comparisons'

const LOAD_CONSTANT_KG = 23

type Coupling = 'GOOD' | 'FAIR' | 'POOR'
type RiskCategory = 'ACCEPTABLE' | 'MODERATE' | 'HIGH'

export interface LiftInputs {
  horizontalCm: number
  verticalCm: number
  verticalTravelCm: number
  asymmetryAngleDeg: number
  loadKg: number
  coupling: Coupling
}

function couplingMultiplier(coupling: Coupling, verticalCm: number) {
  if (coupling === 'GOOD') return 1
  if (coupling === 'POOR') return 0.9
  return verticalCm < 75 ? 0.95 : 1
}

/** Each says which part of the ideal load is left; 0 stands for a lift that the equation does not cover. */
function multipliersFor(lift: LiftInputs) {
  const { horizontalCm, verticalCm, asymmetryAngleDeg } = lift
  const travelCm = Math.min(Math.max(lift.verticalTravelCm, 25), 175)
  return {
    horizontal: horizontalCm > 63 ? 0 : 25 / Math.max(horizontalCm, 25),
    vertical: verticalCm < 0 || verticalCm > 175 ? 0 : 1 - 0.003 * Math.abs(verticalCm - 75),
    distance: 0.82 + 4.5 / travelCm,
    asymmetry: asymmetryAngleDeg < 0 || asymmetryAngleDeg > 135 ? 0 : 1 - 0.0032 * asymmetryAngleDeg,
    /** For lifts that are rare: the form asks for no frequency. */
    frequency: 1,
    coupling: couplingMultiplier(lift.coupling, verticalCm),
  }
}

function riskCategoryFor(liftingIndex: number): RiskCategory {
  if (isAtMost(liftingIndex, 1)) return 'ACCEPTABLE'
  return isBelow(liftingIndex, 3) ? 'MODERATE' : 'HIGH'
}

/** What one person may lift here: the revised NIOSH lifting equation for a single task. */
export function nioshLift(lift: LiftInputs) {
  const { horizontalCm, verticalCm, verticalTravelCm, asymmetryAngleDeg, loadKg } = lift
  check({ horizontalCm, verticalCm, verticalTravelCm, asymmetryAngleDeg }, 'must be a finite number')
  check({ loadKg }, 'must be a positive, finite number')
  const multipliers = multipliersFor(lift)
  const limitKg = Object.values(multipliers).reduce(
    (limit, multiplier) => limit * multiplier,
    LOAD_CONSTANT_KG,
  )
  const liftingIndex = limitKg > 0 ? loadKg / limitKg : Infinity
  return {
    recommendedWeightLimitKg: rounded(limitKg, 2),
    /** Infinity out of range, which JSON keeps as null. */
    liftingIndex: rounded(liftingIndex, 2),
    riskCategory: riskCategoryFor(liftingIndex),
    multipliers,
    outOfRange: limitKg === 0,
  }
}
