import type { SafetyActivityKey } from '../activities'
import type { CalculationOutputKind } from '../calculatorKeys'

/** What a task keeps, and what it records by the kind of result. */
export interface Kept {
  context: object
  results?: Partial<Record<CalculationOutputKind, object>>
}

interface Job extends Kept {
  /** What is typed, chosen or ticked, by the control's name; a switch goes by the key of its words. */
  entries: Record<string, string | true>
  /** When nothing but the title is entered. */
  untouched: Kept
  /** When every number is emptied or typed in words. Where none was there to begin with, that is `untouched`. */
  emptied?: Kept
  /** When every number is 0, and when every number is -1. */
  zeros: Kept
  negatives: Kept
}

const receptacle = {
  singlePhase: true,
  isPermanentWiring: false,
  hasGfciProtection: false,
  hasAssuredGroundingProgram: false,
}
const noDanger = { wallOrFloorOpeningsWithinRadius: false, combustibleConstructionContact: false }
const noHazard = {
  hasEngulfmentPotential: false,
  hasConfigurationHazard: false,
  hasOtherRecognizedHazard: false,
}
const nothingControlled = { engineeringSurveyCompleted: false, utilitiesControlled: false }
const noVehicleReady = {
  preShiftInspectionCompleted: false,
  reverseAlarmOrObserverInPlace: false,
  seatBeltsFittedAndWorn: false,
  ropsFitted: false,
  pedestrianSeparationInPlace: false,
  nearExcavationEdge: false,
  nearOverheadPowerLines: false,
}
const noLineReady = {
  workZoneIdentified: false,
  lineDeenergizedAndGroundedConfirmed: false,
  utilitiesLocatedBeforeExcavation: false,
  exposedUtilitiesProtected: false,
}
const noCylinderReady = {
  cylindersSecuredUpright: false,
  valveCapsInPlace: false,
  hoseInspectedThisShift: false,
  noCylindersInConfinedSpace: false,
}
const noToolReady = {
  guardsFitted: false,
  electricToolsGroundedOrDoubleInsulated: false,
  powderToolOperatorsTrained: false,
}
const noLiquidReady = {
  approvedContainersUsed: false,
  containersBondedForTransfer: false,
  containersClosedWhenNotInUse: false,
}
const noDustControlled = {
  table1ControlsFullyImplemented: false,
  noDrySweepingOrCompressedAir: false,
  writtenControlPlanInPlace: false,
}

const inSoil = (soilType: string) => ({ soilType, madeEntirelyInStableRock: false })

/** The same value under each name. */
const each = (value: unknown, ...names: string[]) => Object.fromEntries(names.map((name) => [name, value]))

const LIFT = ['loadKg', 'horizontalCm', 'verticalCm', 'verticalTravelCm', 'asymmetryAngleDeg']
const SLING = ['loadKg', 'legs', 'legAngleFromHorizontalDeg', 'ratedCapacityPerLegKg']
const FALL = [
  'freeFallDistanceM',
  'decelerationDistanceM',
  'workerHeightM',
  'dRingAndHarnessStretchM',
  'safetyFactorM',
  'availableClearanceM',
]
const READINGS = ['measuredOxygenPercent', 'measuredFlammablePercentOfLfl', 'entryDepthM']
const SCAFFOLD = [
  'maxIntendedLoadKg',
  'ratedCapacityKg',
  'platformHeightAboveLowerLevelM',
  'accessPointHeightDifferenceM',
]
const TOOLS = [
  'cleaningAirPressurePsi',
  'nailerPressurePsi',
  'airHoseInsideDiameterMm',
  'sprayGunPressurePsi',
  'wheelExposureDeg',
  'workRestGapMm',
]
const LIQUIDS = [
  'roomOutsideCabinetL',
  'roomTotalL',
  'largestCabinetL',
  'cabinetsInStorageArea',
  'outdoorPileL',
  'outdoorPileDistanceToBuildingM',
  'transferVolumeL',
  'ignitionSourceDistanceM',
]

/** For tests: a job of each activity as a supervisor would enter it, and what its task must hold afterwards. */
export const EXAMPLE_JOBS: Record<SafetyActivityKey, Job> = {
  EXCAVATION: {
    entries: { lengthM: '10', widthM: '2', depthM: '3.5', soilType: 'B', actualSetbackM: '0.5' },
    context: { ...inSoil('B'), lengthM: 10, widthM: 2, depthM: 3.5 },
    results: {
      volume: { lengthM: 10, widthM: 2, depthM: 3.5 },
      protectiveSystem: { depthM: 3.5, madeEntirelyInStableRock: false },
      egress: { depthM: 3.5 },
      atmosphere: { depthM: 3.5 },
      maxSlope: { soilType: 'B' },
      spoilSetback: { actualSetbackM: 0.5 },
    },
    untouched: { context: inSoil('C'), results: { maxSlope: { soilType: 'C' } } },
    zeros: {
      context: { ...inSoil('C'), lengthM: 0, widthM: 0 },
      results: { maxSlope: { soilType: 'C' }, spoilSetback: { actualSetbackM: 0 } },
    },
    negatives: {
      context: { ...inSoil('C'), lengthM: -1, widthM: -1 },
      results: { maxSlope: { soilType: 'C' } },
    },
  },
  MANUAL_HANDLING: {
    entries: {
      loadKg: '15',
      horizontalCm: '40',
      verticalCm: '50',
      verticalTravelCm: '50',
      asymmetryAngleDeg: '30',
      coupling: 'POOR',
    },
    context: {
      loadKg: 15,
      horizontalCm: 40,
      verticalCm: 50,
      verticalTravelCm: 50,
      asymmetryAngleDeg: 30,
      coupling: 'POOR',
    },
    results: {
      nioshLift: {
        loadKg: 15,
        horizontalCm: 40,
        verticalCm: 50,
        verticalTravelCm: 50,
        asymmetryAngleDeg: 30,
        coupling: 'POOR',
      },
    },
    untouched: { context: { coupling: 'FAIR', asymmetryAngleDeg: 0 } },
    emptied: { context: { coupling: 'FAIR' } },
    zeros: { context: { coupling: 'FAIR', ...each(0, ...LIFT) } },
    negatives: { context: { coupling: 'FAIR', ...each(-1, ...LIFT) } },
  },
  LIFTING: {
    entries: { loadKg: '1000', legs: '2.5', legAngleFromHorizontalDeg: '60' },
    context: { loadKg: 1000, legs: 2, legAngleFromHorizontalDeg: 60 },
    results: {
      slingTension: { loadKg: 1000, legs: 2, legAngleFromHorizontalDeg: 60, ratedCapacityPerLegKg: null },
    },
    untouched: { context: { legs: 2 } },
    emptied: { context: {} },
    zeros: { context: each(0, ...SLING) },
    negatives: { context: each(-1, ...SLING) },
  },
  WORKING_AT_HEIGHT: {
    entries: {
      workingHeightM: '4',
      freeFallDistanceM: '1.8',
      decelerationDistanceM: '1.0668',
      workerHeightM: '1.8',
      dRingAndHarnessStretchM: '0.3',
      safetyFactorM: '0.6',
      availableClearanceM: '6',
    },
    context: {
      freeFallDistanceM: 1.8,
      decelerationDistanceM: 1.0668,
      workerHeightM: 1.8,
      dRingAndHarnessStretchM: 0.3,
      safetyFactorM: 0.6,
      availableClearanceM: 6,
    },
    results: {
      fallProtectionTrigger: { workingHeightM: 4 },
      fallClearance: {
        freeFallDistanceM: 1.8,
        decelerationDistanceM: 1.0668,
        workerHeightM: 1.8,
        dRingAndHarnessStretchM: 0.3,
        safetyFactorM: 0.6,
        availableClearanceM: 6,
      },
    },
    untouched: { context: {} },
    zeros: { context: each(0, ...FALL), results: { fallProtectionTrigger: { workingHeightM: 0 } } },
    negatives: { context: each(-1, ...FALL) },
  },
  HOT_WORK: {
    entries: { nearestCombustibleDistanceM: '12', wallOpeningsLabel: true },
    context: {
      ...noDanger,
      nearestCombustibleDistanceM: 12,
      wallOrFloorOpeningsWithinRadius: true,
    },
    results: {
      hotWorkFireWatch: {
        ...noDanger,
        nearestCombustibleDistanceM: 12,
        wallOrFloorOpeningsWithinRadius: true,
      },
    },
    untouched: { context: noDanger },
    zeros: {
      context: { ...noDanger, nearestCombustibleDistanceM: 0 },
      results: { hotWorkFireWatch: { ...noDanger, nearestCombustibleDistanceM: 0 } },
    },
    negatives: { context: { ...noDanger, nearestCombustibleDistanceM: -1 } },
  },
  ISOLATION: {
    entries: { energySourceCount: '3', crewCount: '2.7', groupLockoutLabel: true },
    context: { energySourceCount: 3, crewCount: 2, groupLockoutRequired: true },
    untouched: { context: { crewCount: 1, groupLockoutRequired: false } },
    emptied: { context: { groupLockoutRequired: false } },
    zeros: { context: { energySourceCount: 0, groupLockoutRequired: false } },
    negatives: { context: { groupLockoutRequired: false } },
  },
  CHEMICALS: {
    entries: { checksStorage: true, storageHazardClassA: 'ACIDS' },
    context: { storageHazardClassA: 'ACIDS', storageHazardClassB: 'OXIDIZERS' },
    results: {
      storageCompatibility: { storageHazardClassA: 'ACIDS', storageHazardClassB: 'OXIDIZERS' },
    },
    untouched: { context: {} },
    zeros: { context: {} },
    negatives: { context: {} },
  },
  CONFINED_SPACES: {
    entries: {
      oxygenPercent: '19.4',
      flammablePercentLfl: '0',
      entryDepthM: '2',
      hasEngulfmentPotential: true,
    },
    context: {
      ...noHazard,
      hasEngulfmentPotential: true,
      measuredOxygenPercent: 19.4,
      measuredFlammablePercentOfLfl: 0,
      entryDepthM: 2,
    },
    results: {
      confinedSpaceDetermination: {
        ...noHazard,
        hasEngulfmentPotential: true,
        measuredOxygenPercent: 19.4,
        measuredFlammablePercentOfLfl: 0,
        entryDepthM: 2,
      },
    },
    untouched: { context: noHazard },
    zeros: {
      context: { ...noHazard, ...each(0, ...READINGS) },
      results: { confinedSpaceDetermination: { ...noHazard, ...each(0, ...READINGS) } },
    },
    negatives: { context: { ...noHazard, ...each(-1, ...READINGS) } },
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
    untouched: { context: {} },
    zeros: { context: each(0, ...SCAFFOLD) },
    negatives: { context: each(-1, ...SCAFFOLD) },
  },
  ELECTRICAL: {
    entries: { amperage: '15', hasGfciProtection: 'true' },
    context: { ...receptacle, voltage: 120, amperage: 15, hasGfciProtection: true },
    results: { gfciCompliance: { ...receptacle, voltage: 120, amperage: 15, hasGfciProtection: true } },
    untouched: {
      context: { ...receptacle, voltage: 120, amperage: 20 },
      results: { gfciCompliance: { ...receptacle, voltage: 120, amperage: 20 } },
    },
    emptied: { context: receptacle },
    zeros: { context: { ...receptacle, voltage: 0, amperage: 0 } },
    negatives: { context: { ...receptacle, voltage: -1, amperage: -1 } },
  },
  CONCRETE_MASONRY: {
    entries: { wallHeightM: '3', establishedZoneDistanceM: '4' },
    context: { wallHeightM: 3, establishedZoneDistanceM: 4 },
    results: { masonryAccessZone: { wallHeightM: 3, establishedZoneDistanceM: 4 } },
    untouched: { context: {} },
    zeros: { context: { wallHeightM: 0, establishedZoneDistanceM: 0 } },
    negatives: { context: { wallHeightM: -1, establishedZoneDistanceM: -1 } },
  },
  STEEL_ERECTION: {
    entries: {
      heightM: '5',
      isConnector: true,
      memberType: 'DIAGONAL_BRACING',
      boltsInstalled: '2.7',
      isCantilevered: true,
    },
    context: {
      heightM: 5,
      isConnector: true,
      memberType: 'DIAGONAL_BRACING',
      boltsInstalled: 2,
      isCantilevered: true,
    },
    results: {
      steelErectionFallProtection: { heightM: 5, isConnector: true },
      steelErectionBoltCheck: { memberType: 'DIAGONAL_BRACING', boltsInstalled: 2, isCantilevered: true },
    },
    untouched: { context: {} },
    zeros: {
      context: {
        heightM: 0,
        isConnector: false,
        memberType: 'SOLID_WEB',
        boltsInstalled: 0,
        isCantilevered: false,
      },
      results: {
        steelErectionFallProtection: { heightM: 0, isConnector: false },
        steelErectionBoltCheck: { memberType: 'SOLID_WEB', boltsInstalled: 0, isCantilevered: false },
      },
    },
    negatives: { context: {} },
  },
  DEMOLITION: {
    entries: { engineeringSurveyCompleted: true, dropDistanceM: '7', chuteAngleFromHorizontalDeg: '50' },
    context: {
      ...nothingControlled,
      engineeringSurveyCompleted: true,
      dropDistanceM: 7,
      chuteAngleFromHorizontalDeg: 50,
    },
    results: { demolitionChuteSafety: { dropDistanceM: 7, chuteAngleFromHorizontalDeg: 50 } },
    untouched: { context: nothingControlled },
    zeros: {
      context: { ...nothingControlled, dropDistanceM: 0, chuteAngleFromHorizontalDeg: 0 },
      results: { demolitionChuteSafety: { dropDistanceM: 0, chuteAngleFromHorizontalDeg: 0 } },
    },
    negatives: { context: nothingControlled },
  },
  LADDERS_STAIRWAYS: {
    entries: {
      competentPersonInspectionCompleted: true,
      workingLengthM: '4',
      baseDistanceM: '1',
      ratedCapacityKg: '540',
      maxIntendedLoadKg: '120',
    },
    context: {
      competentPersonInspectionCompleted: true,
      workingLengthM: 4,
      baseDistanceM: 1,
      ratedCapacityKg: 540,
      maxIntendedLoadKg: 120,
      isExtraHeavyDutyType1A: false,
    },
    results: {
      ladderSetupCompliance: {
        workingLengthM: 4,
        baseDistanceM: 1,
        landingExtensionM: null,
        ratedCapacityKg: 540,
        maxIntendedLoadKg: 120,
        isExtraHeavyDutyType1A: false,
      },
    },
    untouched: { context: { competentPersonInspectionCompleted: false } },
    zeros: {
      context: { competentPersonInspectionCompleted: false, landingExtensionM: 0 },
      results: {
        ladderSetupCompliance: {
          workingLengthM: null,
          baseDistanceM: null,
          landingExtensionM: 0,
          ratedCapacityKg: null,
          maxIntendedLoadKg: null,
          isExtraHeavyDutyType1A: null,
        },
      },
    },
    negatives: { context: { competentPersonInspectionCompleted: false } },
  },
  VEHICLES: {
    entries: { seatBeltsFittedAndWorn: true, nearExcavationEdge: true },
    context: { ...noVehicleReady, seatBeltsFittedAndWorn: true, nearExcavationEdge: true },
    untouched: { context: noVehicleReady },
    zeros: { context: noVehicleReady },
    negatives: { context: noVehicleReady },
  },
  POWER_LINES_UTILITIES: {
    entries: { voltageKv: '50', plannedClosestApproachM: '3.048', workZoneIdentified: true },
    context: { ...noLineReady, workZoneIdentified: true, voltageKv: 50, plannedClosestApproachM: 3.048 },
    results: { powerLineClearance: { voltageKv: 50, plannedClosestApproachM: 3.048 } },
    untouched: { context: noLineReady },
    zeros: { context: { ...noLineReady, plannedClosestApproachM: 0 } },
    negatives: { context: noLineReady },
  },
  GAS_CYLINDERS: {
    entries: {
      valveCapsInPlace: true,
      oxygenSeparationM: '5',
      barrierPresent: true,
      barrierHeightM: '1.6',
      barrierFireRatingHours: '1',
    },
    context: {
      ...noCylinderReady,
      valveCapsInPlace: true,
      oxygenSeparationM: 5,
      barrierPresent: true,
      barrierHeightM: 1.6,
      barrierFireRatingHours: 1,
    },
    results: {
      gasCylinderCompliance: {
        oxygenSeparationM: 5,
        barrierPresent: true,
        barrierHeightM: 1.6,
        barrierFireRatingHours: 1,
        hoseNormalPressurePsi: null,
      },
    },
    untouched: { context: noCylinderReady },
    zeros: {
      context: { ...noCylinderReady, oxygenSeparationM: 0 },
      results: {
        gasCylinderCompliance: {
          oxygenSeparationM: 0,
          barrierPresent: null,
          barrierHeightM: null,
          barrierFireRatingHours: null,
          hoseNormalPressurePsi: null,
        },
      },
    },
    negatives: { context: noCylinderReady },
  },
  HAND_POWER_TOOLS: {
    entries: { guardsFitted: true, workRestGapMm: '3.2', contactBelowSpindlePlane: true },
    context: { ...noToolReady, guardsFitted: true, workRestGapMm: 3.2 },
    results: {
      toolSetupCompliance: { ...each(null, ...TOOLS, 'contactBelowSpindlePlane'), workRestGapMm: 3.2 },
    },
    untouched: { context: noToolReady },
    zeros: {
      context: { ...noToolReady, ...each(0, ...TOOLS), contactBelowSpindlePlane: false },
      results: { toolSetupCompliance: { ...each(0, ...TOOLS), contactBelowSpindlePlane: false } },
    },
    negatives: { context: noToolReady },
  },
  NOISE: {
    entries: { 'levelDba-0': '95', 'hours-0': '4', hearingProtectionFitted: true },
    context: { hearingProtectionFitted: true, noiseSegments: [{ levelDba: 95, hours: 4 }] },
    results: { noiseExposure: { segments: [{ levelDba: 95, hours: 4 }], impulsePeakDb: null } },
    untouched: { context: { hearingProtectionFitted: false } },
    zeros: { context: { hearingProtectionFitted: false, impulsePeakDb: 0 } },
    negatives: { context: { hearingProtectionFitted: false } },
  },
  FLAMMABLE_LIQUIDS: {
    entries: { approvedContainersUsed: true, largestCabinetL: '300', cabinetCategory: 'CATEGORY_4' },
    context: {
      ...noLiquidReady,
      approvedContainersUsed: true,
      largestCabinetL: 300,
      cabinetCategory: 'CATEGORY_4',
    },
    results: {
      flammableLiquidsCompliance: {
        ...each(null, ...LIQUIDS),
        largestCabinetL: 300,
        cabinetCategory: 'CATEGORY_4',
      },
    },
    untouched: { context: noLiquidReady },
    zeros: {
      context: { ...noLiquidReady, ...each(0, ...LIQUIDS), cabinetCategory: 'CATEGORY_1_3' },
      results: {
        flammableLiquidsCompliance: { ...each(0, ...LIQUIDS), cabinetCategory: 'CATEGORY_1_3' },
      },
    },
    negatives: { context: noLiquidReady },
  },
  SILICA_DUST: {
    entries: { 'concentrationUgM3-0': '100', 'hours-0': '4', respiratorDaysPerYear: '30' },
    context: {
      ...noDustControlled,
      silicaSamples: [{ concentrationUgM3: 100, hours: 4 }],
      isInitialMonitoring: true,
      respiratorDaysPerYear: 30,
    },
    results: {
      silicaExposure: {
        samples: [{ concentrationUgM3: 100, hours: 4 }],
        isInitialMonitoring: true,
        previousResultBelowActionLevel7DaysApart: null,
        respiratorDaysPerYear: 30,
      },
    },
    untouched: { context: noDustControlled },
    zeros: { context: { ...noDustControlled, respiratorDaysPerYear: 0 } },
    negatives: { context: noDustControlled },
  },
}
