// Only tests use this.
import type { SafetyActivityKey } from '@/work/activities'
import type { CalculationOutputKind } from '../calculatorKeys'

/** By a control's name, or by the key of a switch's words. */
export type Entries = Record<string, string | true>

/** What a task keeps, and the inputs that it records by the kind of result. */
export interface Kept {
  /**
   * Compared as a whole by the tests, so an unticked box that the task records must be listed as
   * false, and an answer that is dropped must be missing and not null.
   */
  context: object
  /**
   * The order of the kinds matters, because the tests compare them as a list with the results in
   * the order sent. Without this property, no result at all may be recorded.
   */
  results?: Partial<Record<CalculationOutputKind, object>>
}

/** The same value under each name. */
export const each = (value: unknown, ...names: string[]) =>
  Object.fromEntries(names.map((name) => [name, value]))

/**
 * Serves three times: `entered` turns it into what is typed, such as 15 into '15', and the same
 * object is then expected as context and as result input. A change here therefore moves all three
 * together.
 */
const lift = {
  loadKg: 15,
  horizontalCm: 40,
  verticalCm: 50,
  verticalTravelCm: 50,
  asymmetryAngleDeg: 30,
  coupling: 'POOR',
}
/**
 * The whole context of the job. `workingHeightM` is typed beside these, yet is expected only in
 * the result of `fallProtectionTrigger`.
 */
const fall = {
  freeFallDistanceM: 1.8,
  decelerationDistanceM: 1.0668,
  workerHeightM: 1.8,
  dRingAndHarnessStretchM: 0.3,
  safetyFactorM: 0.6,
  availableClearanceM: 6,
}
/**
 * The entries are written by hand because the switch is found by the key of its words,
 * `wallOpeningsLabel`, and not by the name under which the task keeps it. The other answer is not
 * entered at all and must still arrive as false.
 */
const welding = {
  nearestCombustibleDistanceM: 12,
  wallOrFloorOpeningsWithinRadius: true,
  combustibleConstructionContact: false,
}
/**
 * Only class A is entered, so class B shows that the choice on which the form starts is kept as
 * well. `checksStorage` has to be switched on first: an untouched form keeps neither class, and
 * the switch itself is not kept.
 */
const store = { storageHazardClassA: 'ACIDS', storageHazardClassB: 'OXIDIZERS' }
/**
 * The page uses shorter names for the readings: '19.4' typed as `oxygenPercent` is kept as
 * `measuredOxygenPercent` 19.4. The flammable reading of 0 must survive as a number and not be
 * taken for an empty field.
 */
const tank = {
  measuredOxygenPercent: 19.4,
  measuredFlammablePercentOfLfl: 0,
  entryDepthM: 2,
  hasEngulfmentPotential: true,
  hasConfigurationHazard: false,
  hasOtherRecognizedHazard: false,
}
/**
 * Only `amperage` and `hasGfciProtection` are entered; the rest must come from what the form
 * starts with. The '15' replaces the starting 20. The protection is entered as the text 'true' and
 * not as a tick, because it is one of two options of a choice.
 */
const receptacle = {
  voltage: 120,
  amperage: 15,
  singlePhase: true,
  isPermanentWiring: false,
  hasGfciProtection: true,
  hasAssuredGroundingProgram: false,
}
/**
 * Both names are the same on the page, in the context and in the result, so one object covers all
 * three.
 */
const wall = { wallHeightM: 3, establishedZoneDistanceM: 4 }
/**
 * Kept in one context with `connection` but recorded as the input of a separate result, hence two
 * objects. A true becomes a tick in `entered`, and the height becomes '5'.
 */
const worker = { heightM: 5, isConnector: true }
/**
 * The job types '2.7' bolts and expects 2, since a count is cut to whole numbers. That override
 * has to stand after the spread of `entered`, or the '2' made from this object would replace it.
 */
const connection = { memberType: 'DIAGONAL_BRACING', boltsInstalled: 2, isCantilevered: true }
/**
 * Within the usable range: an angle of 50 is kept, whereas the tests show one of 95 being dropped.
 */
const chute = { dropDistanceM: 7, chuteAngleFromHorizontalDeg: 50 }
/**
 * `entered` leaves out the false, as there is nothing to tick, but context and result must still
 * hold it. The landing extension is never typed, so it is missing from the context and null in the
 * result.
 */
const ladder = {
  workingLengthM: 4,
  baseDistanceM: 1,
  ratedCapacityKg: 540,
  maxIntendedLoadKg: 120,
  isExtraHeavyDutyType1A: false,
}
/**
 * 3.048 must come back unchanged after being typed as text, without any rounding on the way.
 */
const line = { voltageKv: 50, plannedClosestApproachM: 3.048 }
/**
 * The barrier's height and fire rating count only while `barrierPresent` is ticked, so the three
 * belong together. The hose pressure is not entered, which the result states as null.
 */
const cylinders = {
  oxygenSeparationM: 5,
  barrierPresent: true,
  barrierHeightM: 1.6,
  barrierFireRatingHours: 1,
}
/**
 * The only storage answer in this job. The result must list every other quantity as null, while
 * the context simply lacks them.
 */
const cabinet = { largestCabinetL: 300, cabinetCategory: 'CATEGORY_4' }
/**
 * Typed cell by cell: '95' in `levelDba-0` and '4' in `hours-0` make up this one row, the number
 * being the row's index. The context calls the list `noiseSegments`, the result `segments`.
 */
const segments = [{ levelDba: 95, hours: 4 }]
/**
 * The column is `concentration` on the page but `concentrationUgM3` once kept. The job's
 * `isInitialMonitoring` is true without being entered, because that box starts ticked.
 */
const samples = [{ concentrationUgM3: 100, hours: 4 }]

/** What is typed, chosen and ticked for these values to be kept. */
const entered = (values: object): Entries =>
  Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== false)
      .map(([name, value]) => [name, value === true || String(value)]),
  )

/** For tests: a job of each activity as a supervisor would enter it, and what its task must hold afterwards. */
export const EXAMPLE_JOBS: Record<SafetyActivityKey, Kept & { entries: Entries }> = {
  EXCAVATION: {
    entries: { lengthM: '10', widthM: '2', depthM: '3.5', soilType: 'B', actualSetbackM: '0.5' },
    context: { soilType: 'B', madeEntirelyInStableRock: false, lengthM: 10, widthM: 2, depthM: 3.5 },
    results: {
      volume: { lengthM: 10, widthM: 2, depthM: 3.5 },
      protectiveSystem: { depthM: 3.5, madeEntirelyInStableRock: false },
      egress: { depthM: 3.5 },
      atmosphere: { depthM: 3.5 },
      maxSlope: { soilType: 'B' },
      spoilSetback: { actualSetbackM: 0.5 },
    },
  },
  MANUAL_HANDLING: { entries: entered(lift), context: lift, results: { nioshLift: lift } },
  LIFTING: {
    entries: { loadKg: '1000', legs: '2.5', legAngleFromHorizontalDeg: '60' },
    context: { loadKg: 1000, legs: 2, legAngleFromHorizontalDeg: 60 },
    results: {
      slingTension: { loadKg: 1000, legs: 2, legAngleFromHorizontalDeg: 60, ratedCapacityPerLegKg: null },
    },
  },
  WORKING_AT_HEIGHT: {
    entries: { workingHeightM: '4', ...entered(fall) },
    context: fall,
    results: { fallProtectionTrigger: { workingHeightM: 4 }, fallClearance: fall },
  },
  HOT_WORK: {
    entries: { nearestCombustibleDistanceM: '12', wallOpeningsLabel: true },
    context: welding,
    results: { hotWorkFireWatch: welding },
  },
  ISOLATION: {
    entries: { energySourceCount: '3', crewCount: '2.7', groupLockoutLabel: true },
    context: { energySourceCount: 3, crewCount: 2, groupLockoutRequired: true },
  },
  CHEMICALS: {
    entries: { checksStorage: true, storageHazardClassA: 'ACIDS' },
    context: store,
    results: { storageCompatibility: store },
  },
  CONFINED_SPACES: {
    entries: {
      oxygenPercent: '19.4',
      flammablePercentLfl: '0',
      entryDepthM: '2',
      hasEngulfmentPotential: true,
    },
    context: tank,
    results: { confinedSpaceDetermination: tank },
  },
  SCAFFOLDING: {
    entries: {
      maxIntendedLoadKg: '100',
      ratedCapacityKg: '400',
      platformHeightM: '3.05',
      accessHeightDiffM: '0.61',
    },
    context: {
      maxIntendedLoadKg: 100,
      ratedCapacityKg: 400,
      platformHeightAboveLowerLevelM: 3.05,
      accessPointHeightDifferenceM: 0.61,
    },
    results: {
      scaffoldCompliance: {
        maxIntendedLoadKg: 100,
        ratedCapacityKg: 400,
        platformHeightM: 3.05,
        accessHeightDiffM: 0.61,
      },
    },
  },
  ELECTRICAL: {
    entries: { amperage: '15', hasGfciProtection: 'true' },
    context: receptacle,
    results: { gfciCompliance: receptacle },
  },
  CONCRETE_MASONRY: { entries: entered(wall), context: wall, results: { masonryAccessZone: wall } },
  STEEL_ERECTION: {
    entries: { ...entered({ ...worker, ...connection }), boltsInstalled: '2.7' },
    context: { ...worker, ...connection },
    results: { steelErectionFallProtection: worker, steelErectionBoltCheck: connection },
  },
  DEMOLITION: {
    entries: { engineeringSurveyCompleted: true, ...entered(chute) },
    context: { engineeringSurveyCompleted: true, utilitiesControlled: false, ...chute },
    results: { demolitionChuteSafety: chute },
  },
  LADDERS_STAIRWAYS: {
    entries: { competentPersonInspectionCompleted: true, ...entered(ladder) },
    context: { competentPersonInspectionCompleted: true, ...ladder },
    results: { ladderSetupCompliance: { ...ladder, landingExtensionM: null } },
  },
  VEHICLES: {
    entries: { seatBeltsFittedAndWorn: true, nearExcavationEdge: true },
    context: {
      preShiftInspectionCompleted: false,
      reverseAlarmOrObserverInPlace: false,
      seatBeltsFittedAndWorn: true,
      ropsFitted: false,
      pedestrianSeparationInPlace: false,
      nearExcavationEdge: true,
      nearOverheadPowerLines: false,
    },
  },
  POWER_LINES_UTILITIES: {
    entries: { ...entered(line), workZoneIdentified: true },
    context: {
      ...line,
      workZoneIdentified: true,
      lineDeenergizedAndGroundedConfirmed: false,
      utilitiesLocatedBeforeExcavation: false,
      exposedUtilitiesProtected: false,
    },
    results: { powerLineClearance: line },
  },
  GAS_CYLINDERS: {
    entries: { valveCapsInPlace: true, ...entered(cylinders) },
    context: {
      cylindersSecuredUpright: false,
      valveCapsInPlace: true,
      hoseInspectedThisShift: false,
      noCylindersInConfinedSpace: false,
      ...cylinders,
    },
    results: { gasCylinderCompliance: { ...cylinders, hoseNormalPressurePsi: null } },
  },
  HAND_POWER_TOOLS: {
    entries: { guardsFitted: true, workRestGapMm: '3.2', contactBelowSpindlePlane: true },
    context: {
      guardsFitted: true,
      electricToolsGroundedOrDoubleInsulated: false,
      powderToolOperatorsTrained: false,
      workRestGapMm: 3.2,
    },
    results: {
      toolSetupCompliance: {
        ...each(null, 'cleaningAirPressurePsi', 'nailerPressurePsi', 'airHoseInsideDiameterMm'),
        ...each(null, 'sprayGunPressurePsi', 'wheelExposureDeg', 'contactBelowSpindlePlane'),
        workRestGapMm: 3.2,
      },
    },
  },
  NOISE: {
    entries: { 'levelDba-0': '95', 'hours-0': '4', hearingProtectionFitted: true },
    context: { hearingProtectionFitted: true, noiseSegments: segments },
    results: { noiseExposure: { segments, impulsePeakDb: null } },
  },
  FLAMMABLE_LIQUIDS: {
    entries: { approvedContainersUsed: true, ...entered(cabinet) },
    context: {
      approvedContainersUsed: true,
      containersBondedForTransfer: false,
      containersClosedWhenNotInUse: false,
      ...cabinet,
    },
    results: {
      flammableLiquidsCompliance: {
        ...each(null, 'roomOutsideCabinetL', 'roomTotalL', 'cabinetsInStorageArea', 'outdoorPileL'),
        ...each(null, 'outdoorPileDistanceToBuildingM', 'transferVolumeL', 'ignitionSourceDistanceM'),
        ...cabinet,
      },
    },
  },
  SILICA_DUST: {
    entries: { 'concentration-0': '100', 'hours-0': '4', respiratorDaysPerYear: '30' },
    context: {
      table1ControlsFullyImplemented: false,
      noDrySweepingOrCompressedAir: false,
      writtenControlPlanInPlace: false,
      silicaSamples: samples,
      isInitialMonitoring: true,
      respiratorDaysPerYear: 30,
    },
    results: {
      silicaExposure: {
        samples,
        isInitialMonitoring: true,
        previousResultBelowActionLevel7DaysApart: null,
        respiratorDaysPerYear: 30,
      },
    },
  },
}
