// Only tests use this.
import type { SafetyActivityKey } from '@/work/activities'
import { each, type Kept } from './exampleJobs'

/** What a task keeps of a form in which nothing was measured. */
interface BareJob {
  /** Nothing but the title was entered. */
  untouched: Kept
  /** Every number was emptied. Where none was there to begin with, that is `untouched`. */
  emptied?: Kept
  /**
   * Every number is 0. A zero may be kept and checked, kept without a result, or dropped:
   * excavation keeps a length and width of 0 but no depth.
   */
  zeros: Kept
  /** Every number is -1. */
  negatives: Kept
}

/**
 * The soil type and the unticked box are kept whatever the numbers are, so each excavation case
 * builds on this.
 */
const inSoil = { soilType: 'C', madeEntirelyInStableRock: false }
/**
 * Input of the one excavation result that needs no number, which is why all three cases expect it.
 * The constant's name doubles as the result's kind through the shorthand `{ maxSlope }`, so
 * renaming it changes the expectation.
 */
const maxSlope = { soilType: 'C' }
/**
 * A choice and not a number, so it stays in the context even when every number is emptied.
 */
const coupling = 'FAIR'
/**
 * Zeros and negatives all stay in the context, but neither case expects a result. Only
 * `asymmetryAngleDeg` starts with a value, 0, and so it is in `untouched` but not in `emptied`.
 */
const LIFT = ['loadKg', 'horizontalCm', 'verticalCm', 'verticalTravelCm', 'asymmetryAngleDeg']
/**
 * Of these only `legs` starts filled, with 2, so emptying the fields leaves an empty context.
 */
const SLING = ['loadKg', 'legs', 'legAngleFromHorizontalDeg', 'ratedCapacityPerLegKg']
/**
 * `workingHeightM` is not among these because the context never holds it: at 0 it appears only as
 * the input of `fallProtectionTrigger`.
 */
const FALL = [
  'freeFallDistanceM',
  'decelerationDistanceM',
  'workerHeightM',
  'dRingAndHarnessStretchM',
  'safetyFactorM',
  'availableClearanceM',
]
/**
 * Unticked boxes are kept as false and not left out. The distance decides about the result: 0 is
 * recorded for the fire watch, while -1 stays in the context without one.
 */
const noDanger = each(false, 'wallOrFloorOpeningsWithinRadius', 'combustibleConstructionContact')
/**
 * Three zeros count as readings and give a determination; three times -1 is kept but gives none.
 */
const READINGS = ['measuredOxygenPercent', 'measuredFlammablePercentOfLfl', 'entryDepthM']
/**
 * These answers alone give no determination: `untouched` holds them without a result.
 */
const noHazard = each(false, 'hasEngulfmentPotential', 'hasConfigurationHazard', 'hasOtherRecognizedHazard')
/**
 * The context's names. The result calls the two heights `platformHeightM` and `accessHeightDiffM`,
 * so this list cannot serve for its inputs.
 */
const SCAFFOLD = [
  'maxIntendedLoadKg',
  'ratedCapacityKg',
  'platformHeightAboveLowerLevelM',
  'accessPointHeightDifferenceM',
]
/**
 * The answers on which the electrical form starts. Together with the starting 120 and 20 they
 * already give a result on an untouched form; once the numbers are emptied, 0 or -1, only the
 * context remains.
 */
const circuit = {
  singlePhase: true,
  ...each(false, 'isPermanentWiring', 'hasGfciProtection', 'hasAssuredGroundingProgram'),
}
/**
 * `isConnector` goes with the height: without a usable one, as at -1, neither is kept, although
 * the box itself reads as false.
 */
const worker = { heightM: 0, isConnector: false }
/**
 * The member type is likewise kept only beside a usable bolt count, and 0 bolts is one.
 */
const connection = { memberType: 'SOLID_WEB', boltsInstalled: 0, isCantilevered: false }
/**
 * Kept in each demolition case, since a survey that was not confirmed is recorded as false.
 */
const notSurveyed = each(false, 'engineeringSurveyCompleted', 'utilitiesControlled')
/**
 * Zero is usable for both, so it reaches context and result alike. At -1 both disappear, because
 * `always` supplies the negatives.
 */
const chute = { dropDistanceM: 0, chuteAngleFromHorizontalDeg: 0 }
const notInspected = { competentPersonInspectionCompleted: false }
/**
 * Inputs for which 0 is not usable. With only `landingExtensionM` left at 0, the result still
 * lists these as null, while the context leaves them out.
 */
const LADDER = ['workingLengthM', 'baseDistanceM', 'ratedCapacityKg', 'maxIntendedLoadKg']
/**
 * No number changes what this activity keeps, so `always` covers all of its cases.
 */
const noVehicle = {
  ...each(false, 'preShiftInspectionCompleted', 'reverseAlarmOrObserverInPlace', 'seatBeltsFittedAndWorn'),
  ...each(false, 'ropsFitted', 'pedestrianSeparationInPlace', 'nearExcavationEdge', 'nearOverheadPowerLines'),
}
/**
 * An approach distance of 0 is kept beside these, but without a kept voltage no clearance result
 * is expected.
 */
const noLine = {
  ...each(false, 'workZoneIdentified', 'lineDeenergizedAndGroundedConfirmed'),
  ...each(false, 'utilitiesLocatedBeforeExcavation', 'exposedUtilitiesProtected'),
}
const noCylinder = {
  ...each(false, 'cylindersSecuredUpright', 'valveCapsInPlace'),
  ...each(false, 'hoseInspectedThisShift', 'noCylindersInConfinedSpace'),
}
/**
 * Null in the result as long as no barrier is ticked, and that includes `barrierPresent` itself,
 * which is not false there.
 */
const BARRIER = ['barrierPresent', 'barrierHeightM', 'barrierFireRatingHours']
const noTool = each(
  false,
  'guardsFitted',
  'electricToolsGroundedOrDoubleInsulated',
  'powderToolOperatorsTrained',
)
/**
 * Serves as context and as result input, so both must hold the same names.
 * `contactBelowSpindlePlane` is false here beside a wheel exposure of 0; in the example job, which
 * gives no exposure, it is null even though it was ticked.
 */
const tools = {
  ...each(0, 'cleaningAirPressurePsi', 'nailerPressurePsi', 'airHoseInsideDiameterMm'),
  ...each(0, 'sprayGunPressurePsi', 'wheelExposureDeg', 'workRestGapMm'),
  contactBelowSpindlePlane: false,
}
/**
 * An impulse peak of 0 is kept beside this, yet gives no noise result.
 */
const noProtection = { hearingProtectionFitted: false }
const noLiquid = each(
  false,
  'approvedContainersUsed',
  'containersBondedForTransfer',
  'containersClosedWhenNotInUse',
)
/**
 * `cabinetCategory` appears only together with a usable `largestCabinetL`; an untouched form keeps
 * neither.
 */
const liquids = {
  ...each(0, 'roomOutsideCabinetL', 'roomTotalL', 'largestCabinetL', 'cabinetsInStorageArea'),
  ...each(0, 'outdoorPileL', 'outdoorPileDistanceToBuildingM', 'transferVolumeL', 'ignitionSourceDistanceM'),
  cabinetCategory: 'CATEGORY_1_3',
}
/**
 * With zeros only the respirator days join these. No `silicaSamples` are expected, and therefore
 * no exposure result either.
 */
const noControl = each(
  false,
  'table1ControlsFullyImplemented',
  'noDrySweepingOrCompressedAir',
  'writtenControlPlanInPlace',
)

/** The same whatever the numbers. */
const always = (context: object): BareJob => ({
  untouched: { context },
  zeros: { context },
  negatives: { context },
})

/** For tests: each activity has its own rule for which numbers count. */
export const BARE_JOBS: Record<SafetyActivityKey, BareJob> = {
  EXCAVATION: {
    untouched: { context: inSoil, results: { maxSlope } },
    zeros: {
      context: { ...inSoil, lengthM: 0, widthM: 0 },
      results: { maxSlope, spoilSetback: { actualSetbackM: 0 } },
    },
    negatives: { context: { ...inSoil, lengthM: -1, widthM: -1 }, results: { maxSlope } },
  },
  MANUAL_HANDLING: {
    untouched: { context: { coupling, asymmetryAngleDeg: 0 } },
    emptied: { context: { coupling } },
    zeros: { context: { coupling, ...each(0, ...LIFT) } },
    negatives: { context: { coupling, ...each(-1, ...LIFT) } },
  },
  LIFTING: {
    untouched: { context: { legs: 2 } },
    emptied: { context: {} },
    zeros: { context: each(0, ...SLING) },
    negatives: { context: each(-1, ...SLING) },
  },
  WORKING_AT_HEIGHT: {
    untouched: { context: {} },
    zeros: { context: each(0, ...FALL), results: { fallProtectionTrigger: { workingHeightM: 0 } } },
    negatives: { context: each(-1, ...FALL) },
  },
  HOT_WORK: {
    untouched: { context: noDanger },
    zeros: {
      context: { ...noDanger, nearestCombustibleDistanceM: 0 },
      results: { hotWorkFireWatch: { ...noDanger, nearestCombustibleDistanceM: 0 } },
    },
    negatives: { context: { ...noDanger, nearestCombustibleDistanceM: -1 } },
  },
  ISOLATION: {
    untouched: { context: { crewCount: 1, groupLockoutRequired: false } },
    emptied: { context: { groupLockoutRequired: false } },
    zeros: { context: { energySourceCount: 0, groupLockoutRequired: false } },
    negatives: { context: { groupLockoutRequired: false } },
  },
  CHEMICALS: always({}),
  CONFINED_SPACES: {
    untouched: { context: noHazard },
    zeros: {
      context: { ...noHazard, ...each(0, ...READINGS) },
      results: { confinedSpaceDetermination: { ...noHazard, ...each(0, ...READINGS) } },
    },
    negatives: { context: { ...noHazard, ...each(-1, ...READINGS) } },
  },
  SCAFFOLDING: {
    untouched: { context: {} },
    zeros: { context: each(0, ...SCAFFOLD) },
    negatives: { context: each(-1, ...SCAFFOLD) },
  },
  ELECTRICAL: {
    untouched: {
      context: { ...circuit, voltage: 120, amperage: 20 },
      results: { gfciCompliance: { ...circuit, voltage: 120, amperage: 20 } },
    },
    emptied: { context: circuit },
    zeros: { context: { ...circuit, voltage: 0, amperage: 0 } },
    negatives: { context: { ...circuit, voltage: -1, amperage: -1 } },
  },
  CONCRETE_MASONRY: {
    untouched: { context: {} },
    zeros: { context: { wallHeightM: 0, establishedZoneDistanceM: 0 } },
    negatives: { context: { wallHeightM: -1, establishedZoneDistanceM: -1 } },
  },
  STEEL_ERECTION: {
    ...always({}),
    zeros: {
      context: { ...worker, ...connection },
      results: { steelErectionFallProtection: worker, steelErectionBoltCheck: connection },
    },
  },
  DEMOLITION: {
    ...always(notSurveyed),
    zeros: { context: { ...notSurveyed, ...chute }, results: { demolitionChuteSafety: chute } },
  },
  LADDERS_STAIRWAYS: {
    ...always(notInspected),
    zeros: {
      context: { ...notInspected, landingExtensionM: 0 },
      results: {
        ladderSetupCompliance: { ...each(null, ...LADDER, 'isExtraHeavyDutyType1A'), landingExtensionM: 0 },
      },
    },
  },
  VEHICLES: always(noVehicle),
  POWER_LINES_UTILITIES: {
    ...always(noLine),
    zeros: { context: { ...noLine, plannedClosestApproachM: 0 } },
  },
  GAS_CYLINDERS: {
    ...always(noCylinder),
    zeros: {
      context: { ...noCylinder, oxygenSeparationM: 0 },
      results: {
        gasCylinderCompliance: { ...each(null, ...BARRIER, 'hoseNormalPressurePsi'), oxygenSeparationM: 0 },
      },
    },
  },
  HAND_POWER_TOOLS: {
    ...always(noTool),
    zeros: { context: { ...noTool, ...tools }, results: { toolSetupCompliance: tools } },
  },
  NOISE: { ...always(noProtection), zeros: { context: { ...noProtection, impulsePeakDb: 0 } } },
  FLAMMABLE_LIQUIDS: {
    ...always(noLiquid),
    zeros: { context: { ...noLiquid, ...liquids }, results: { flammableLiquidsCompliance: liquids } },
  },
  SILICA_DUST: { ...always(noControl), zeros: { context: { ...noControl, respiratorDaysPerYear: 0 } } },
}
