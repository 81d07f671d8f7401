/*
 * Judges air tools and grinders from whichever measurements were given. A table with one small
 * function per measurement goes to judgeGiven, and the resulting fields make up a partial result,
 * so a caller must expect missing verdicts.
 */
import { isAbove, isAtLeast, isAtMost, isBelow } from './comparisons'
import { judgeGiven } from './judgeGiven'

/** 29 CFR 1926.302(b), half an inch in millimetres. */
const CLEANING_AIR_PSI = 30
/**
 * The limits are not compared alike: nailer and hose need a device above their figure, the spray
 * gun at its figure, and cleaning air must stay below its own.
 */
const NAILER_PSI = 100
const AIR_HOSE_MM = 12.7
const SPRAY_GUN_PSI = 1000
/** 29 CFR 1926.303(c), an eighth of an inch in millimetres. */
const WHEEL_EXPOSURE_DEG = 90
const WHEEL_EXPOSURE_BELOW_SPINDLE_DEG = 125
const WORK_REST_GAP_MM = 3.175

/**
 * The numbers are judged independently of each other. The boolean has no verdict of its own and
 * just selects the wheel limit.
 */
export interface ToolInputs {
  cleaningAirPressurePsi?: number | null
  nailerPressurePsi?: number | null
  airHoseInsideDiameterMm?: number | null
  sprayGunPressurePsi?: number | null
  wheelExposureDeg?: number | null
  workRestGapMm?: number | null
  contactBelowSpindlePlane?: boolean | null
}

interface ToolResult {
  cleaningAirCompliant: boolean
  nailerMuzzleSafetyDeviceRequired: boolean
  hoseFailureSafetyDeviceRequired: boolean
  sprayGunSafetyDeviceRequired: boolean
  maxWheelExposureDeg: number
  wheelExposureCompliant: boolean
  maxWorkRestGapMm: number
  workRestCompliant: boolean
}

/** Whether air tools and grinders are set up as 29 CFR 1926 Subpart I asks. */
export function toolSetupCompliance(inputs: ToolInputs): Partial<ToolResult> {
  // A missing or null answer falls back to the stricter 90 degrees: a wheel exposed by 125 passes
  // only if contact below the spindle plane was stated.
  const maxWheelExposureDeg = inputs.contactBelowSpindlePlane
    ? WHEEL_EXPOSURE_BELOW_SPINDLE_DEG
    : WHEEL_EXPOSURE_DEG
  // The order of these entries matters when several measurements are invalid, because it settles
  // which one is named in the error.
  return judgeGiven(inputs, {
    cleaningAirPressurePsi: (psi) => ({ cleaningAirCompliant: isBelow(psi, CLEANING_AIR_PSI) }),
    nailerPressurePsi: (psi) => ({ nailerMuzzleSafetyDeviceRequired: isAbove(psi, NAILER_PSI) }),
    airHoseInsideDiameterMm: (mm) => ({ hoseFailureSafetyDeviceRequired: isAbove(mm, AIR_HOSE_MM) }),
    sprayGunPressurePsi: (psi) => ({ sprayGunSafetyDeviceRequired: isAtLeast(psi, SPRAY_GUN_PSI) }),
    // The limit is returned with the verdict, since a reader could not otherwise tell which of the
    // two was applied.
    wheelExposureDeg: (degrees) => ({
      maxWheelExposureDeg,
      wheelExposureCompliant: isAtMost(degrees, maxWheelExposureDeg),
    }),
    workRestGapMm: (mm) => ({
      maxWorkRestGapMm: WORK_REST_GAP_MM,
      workRestCompliant: isAtMost(mm, WORK_REST_GAP_MM),
    }),
  })
}
