/*
 * Checks the whole path from form answers to the final verdict and the lines beneath it. `judge`
 * fills in a form, runs one of its checks through the calculator, shapes the outcome as a stored
 * result and has it described. CASES feeds that path through a single table test, which compares
 * the verdict and the wording of the lines but leaves the numbers in them open. Two tests at the
 * end pin down such numbers, and one of them also passes a limit of the company's own.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import english from '@/locales/en'
import type { GoverningValues } from '@/limits/limitEvaluation'
import type { CalculationOutputKind } from '../calculatorKeys'
import type { Fields } from '../forms/activityForm'
import { inputsFor, type ActivityForm } from '../forms/activityForm'
import { ACTIVITY_FORMS } from '../forms/activityForms'
import { calculate } from '../forms/recordResults'
import type { SafetyActivityKey } from '@/work/activities'
import { describeResult } from './describeResult'
import type { Verdict } from './statement'

/** The result of a form's check as it is stored, from what was typed and ticked. */
function judge(
  activity: SafetyActivityKey,
  kind: CalculationOutputKind,
  typed: object,
  limits: GoverningValues = {},
) {
  // The cast gives up the activity's own field types so that one helper can take any activity.
  const { fields, checks } = ACTIVITY_FORMS[activity] as ActivityForm<Fields>
  // Goes through the form's fields and not through what was typed. A field the case leaves out is
  // read from its starting value, while a typed value is used as it stands, without `read`, so it
  // must already be a number, a flag or a list. A misspelt name in a case is dropped without an
  // error, and its field stays at the start.
  const answers = Object.fromEntries(
    Object.entries(fields).map(([name, field]) => [
      name,
      name in typed ? typed[name as keyof typeof typed] : field.read(field.start),
    ]),
  )
  // One activity can offer several checks, as excavation does with six kinds in the table, so the
  // kind picks the one under test. The exclamation marks vanish at run time: a case must name a
  // kind that its activity really has.
  const check = checks!(answers as never).find((one) => one.kind === kind)!
  // A case has to type everything its check needs to run. Answers that are merely optional may be
  // left out, and many cases do so on purpose to bring out an unjudged line.
  const inputs = inputsFor(check)!
  // The same limits are needed in two shapes: as plain values for the calculator, and as this list
  // for the lines that look up a company's limit by key. Without limits the list is empty.
  const governingLimits = Object.entries(limits).map(([key, effective]) => ({
    key,
    effective,
    governedBy: 'POLICY',
  }))
  // The kind must be stored beside the calculated fields, because `answerFor` uses it to pick the
  // function and returns undefined without it. The limits are spread in last, so they would win
  // over a calculated field of the same name.
  const outputs = { kind, ...calculate(kind, inputs, limits), governingLimits }
  // The language is fixed to English because the expected wording is taken from the English texts.
  const { verdict, unjudged } = describeResult(
    { inputs, outputs },
    i18next.getFixedT('en', ['tasks', 'taskResults']),
    'en',
  )
  // Flattened to the verdict followed by the texts, the same order as the end of a Case. A line's
  // own verdict is not compared; it shows only through the overall one, as when 1.8 m of height
  // turns MET into TO_PROVIDE.
  return [verdict, ...unjudged.map(({ text }) => text)]
}

/**
 * Taken from the keys of the English texts, so a renamed or misspelt line fails to compile in the
 * table.
 */
type Line = keyof typeof english.taskResults.unjudged
/**
 * After the verdict come the expected lines in the order they are shown. None listed means that
 * none may appear. An undefined verdict is for results that only inform, such as a volume or a
 * slope.
 */
type Case = [SafetyActivityKey, CalculationOutputKind, typed: object, Verdict | undefined, ...Line[]]

/**
 * The five distances add up to 5.5 m. The cases offer 6 m, which is enough, and 5 m, which is not,
 * so they sit on either side of the sum.
 */
const FALL = {
  freeFallDistanceM: 1.8,
  decelerationDistanceM: 1,
  workerHeightM: 1.8,
  dRingAndHarnessStretchM: 0.3,
  safetyFactorM: 0.6,
}
/**
 * Hands rise from 75 cm to 100 cm, far below the 175 cm limit, so these lifts get only the line
 * about lifts in an hour. The case with 130 cm and 60 cm overrides both heights and ends at 190
 * cm, which adds `handsTooHigh`.
 */
const HANDS = { horizontalCm: 25, verticalCm: 75, verticalTravelCm: 25 }
/**
 * On its own this gives MET with the `badAir` line. The other cases change one answer after the
 * spread, where the later value wins: engulfment makes it TO_PROVIDE, and 19 % oxygen makes it
 * NOT_MET.
 */
const CLEAN_AIR = { measuredOxygenPercent: 20.9, measuredFlammablePercentOfLfl: 0, entryDepthM: 1 }
/**
 * Each case adds its legs and rated capacity. On two legs, 2400 kg at 60° is 2400 / (2 × sin 60°),
 * about 1386 kg a leg, just within the rated 1400 kg. The case with four legs rated 1000 kg would
 * fail if only two of them were counted. Leaving the capacity out leads to `slingCapacity`.
 */
const SLING = { loadKg: 2400, legAngleFromHorizontalDeg: 60 }
/**
 * The intended 100 kg puts the suspension rope threshold at 600 kg: a rated 400 kg is MET with a
 * line, and 600 kg is MET without one. At 1 m the platform asks for nothing more; the case that
 * raises it to 4 m expects TO_PROVIDE.
 */
const SCAFFOLD = {
  maxIntendedLoadKg: 100,
  platformHeightAboveLowerLevelM: 1,
  accessPointHeightDifferenceM: 0,
}

/** Rules as published, typed as a site would: none ends in a clean answer that its rule does not give. */
const CASES: Case[] = [
  ['EXCAVATION', 'volume', { lengthM: 1, widthM: 1, depthM: 1 }, undefined],
  ['EXCAVATION', 'maxSlope', {}, undefined],
  ['EXCAVATION', 'protectiveSystem', { depthM: 1.2 }, 'MET', 'caveIn'],
  ['EXCAVATION', 'protectiveSystem', { depthM: 8, madeEntirelyInStableRock: true }, 'MET'],
  ['EXCAVATION', 'protectiveSystem', { depthM: 1.5 }, 'TO_PROVIDE'],
  ['EXCAVATION', 'egress', { depthM: 1.22 }, 'TO_PROVIDE'],
  ['EXCAVATION', 'atmosphere', { depthM: 1.3 }, 'TO_PROVIDE'],
  ['EXCAVATION', 'spoilSetback', { actualSetbackM: 0.5 }, 'NOT_MET'],
  ['WORKING_AT_HEIGHT', 'fallProtectionTrigger', { workingHeightM: 1.79 }, 'MET', 'dangersBelow'],
  ['WORKING_AT_HEIGHT', 'fallProtectionTrigger', { workingHeightM: 1.8 }, 'TO_PROVIDE', 'heightAsWritten'],
  ['WORKING_AT_HEIGHT', 'fallProtectionTrigger', { workingHeightM: 1.83 }, 'TO_PROVIDE'],
  ['WORKING_AT_HEIGHT', 'fallClearance', { ...FALL, availableClearanceM: 6 }, 'MET'],
  ['WORKING_AT_HEIGHT', 'fallClearance', { ...FALL, availableClearanceM: 5 }, 'NOT_MET'],
  ['STEEL_ERECTION', 'steelErectionFallProtection', { heightM: 1 }, 'MET'],
  ['STEEL_ERECTION', 'steelErectionFallProtection', { heightM: 4 }, 'MET', 'onlyErectors'],
  ['STEEL_ERECTION', 'steelErectionFallProtection', { heightM: 6, isConnector: true }, 'TO_PROVIDE'],
  ['STEEL_ERECTION', 'steelErectionBoltCheck', { boltsInstalled: 2 }, 'MET', 'columnsAndFrames'],
  ['STEEL_ERECTION', 'steelErectionBoltCheck', { boltsInstalled: 1 }, 'NOT_MET'],
  [
    'STEEL_ERECTION',
    'steelErectionBoltCheck',
    { boltsInstalled: 2, isCantilevered: true },
    'DECIDE',
    'columnsAndFrames',
  ],
  ['SCAFFOLDING', 'scaffoldCompliance', { ...SCAFFOLD, ratedCapacityKg: 400 }, 'MET', 'suspensionRopes'],
  ['SCAFFOLDING', 'scaffoldCompliance', { ...SCAFFOLD, ratedCapacityKg: 600 }, 'MET'],
  [
    'SCAFFOLDING',
    'scaffoldCompliance',
    { ...SCAFFOLD, ratedCapacityKg: 600, platformHeightAboveLowerLevelM: 4 },
    'TO_PROVIDE',
  ],
  ['LADDERS_STAIRWAYS', 'ladderSetupCompliance', { landingExtensionM: 1 }, 'MET', 'ladderPartly'],
  [
    'LADDERS_STAIRWAYS',
    'ladderSetupCompliance',
    { ratedCapacityKg: 600, maxIntendedLoadKg: 100 },
    'MET',
    'ladderPartly',
  ],
  [
    'LADDERS_STAIRWAYS',
    'ladderSetupCompliance',
    { workingLengthM: 4, baseDistanceM: 1 },
    'MET',
    'ladderPartly',
  ],
  [
    'LADDERS_STAIRWAYS',
    'ladderSetupCompliance',
    { workingLengthM: 4, baseDistanceM: 1, ratedCapacityKg: 600, maxIntendedLoadKg: 100 },
    'MET',
  ],
  [
    'LADDERS_STAIRWAYS',
    'ladderSetupCompliance',
    { landingExtensionM: 1, workingLengthM: 4, baseDistanceM: 2 },
    'NOT_MET',
    'ladderPartly',
  ],
  ['CONCRETE_MASONRY', 'masonryAccessZone', { wallHeightM: 2 }, 'TO_PROVIDE'],
  ['CONCRETE_MASONRY', 'masonryAccessZone', { wallHeightM: 2, establishedZoneDistanceM: 3.3 }, 'MET'],
  ['DEMOLITION', 'demolitionChuteSafety', { dropDistanceM: 3 }, 'MET', 'chuteGate'],
  [
    'DEMOLITION',
    'demolitionChuteSafety',
    { dropDistanceM: 4.9, chuteAngleFromHorizontalDeg: 60 },
    'TO_PROVIDE',
    'steepChute',
    'chuteGate',
  ],
  ['DEMOLITION', 'demolitionChuteSafety', { dropDistanceM: 8 }, 'TO_PROVIDE', 'chuteGate'],
  ['LIFTING', 'slingTension', { ...SLING, legs: 2 }, 'TO_PROVIDE', 'slingCapacity'],
  ['LIFTING', 'slingTension', { ...SLING, legs: 2, ratedCapacityPerLegKg: 1400 }, 'MET'],
  ['LIFTING', 'slingTension', { ...SLING, loadKg: 4.5, ratedCapacityPerLegKg: 2000 }, 'MET', 'notTonnes'],
  ['LIFTING', 'slingTension', { ...SLING, legs: 4, ratedCapacityPerLegKg: 1000 }, 'MET'],
  ['LIFTING', 'slingTension', { ...SLING, loadKg: 8000, legs: 4, ratedCapacityPerLegKg: 3220.5 }, 'MET'],
  ['LIFTING', 'slingTension', { ...SLING, legs: 4, ratedCapacityPerLegKg: 1300 }, 'MET'],
  ['LIFTING', 'slingTension', { ...SLING, legs: 4, ratedCapacityPerLegKg: 300 }, 'NOT_MET'],
  ['MANUAL_HANDLING', 'nioshLift', { ...HANDS, loadKg: 20 }, 'MET', 'liftsInAnHour'],
  ['MANUAL_HANDLING', 'nioshLift', { ...HANDS, loadKg: 40 }, 'DECIDE', 'liftsInAnHour'],
  ['MANUAL_HANDLING', 'nioshLift', { ...HANDS, horizontalCm: 64, loadKg: 5 }, 'NOT_MET'],
  [
    'MANUAL_HANDLING',
    'nioshLift',
    { ...HANDS, verticalCm: 130, verticalTravelCm: 60, loadKg: 14 },
    'DECIDE',
    'handsTooHigh',
    'liftsInAnHour',
  ],
  ['HOT_WORK', 'hotWorkFireWatch', { nearestCombustibleDistanceM: 20 }, 'MET', 'sparksBeyond'],
  ['HOT_WORK', 'hotWorkFireWatch', { nearestCombustibleDistanceM: 5 }, 'TO_PROVIDE'],
  ['CHEMICALS', 'storageCompatibility', { storageHazardClassA: 'BASES' }, 'NOT_MET'],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'ACIDS', storageHazardClassB: 'FLAMMABLES' },
    'DECIDE',
    'acidsBeside',
  ],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'ACIDS', storageHazardClassB: 'ACIDS' },
    'DECIDE',
    'oxidizingAcids',
  ],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'BASES', storageHazardClassB: 'FLAMMABLES' },
    'DECIDE',
    'basesBeside',
  ],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'FLAMMABLES', storageHazardClassB: 'WATER_REACTIVES' },
    'DECIDE',
    'otherClasses',
  ],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'OXIDIZERS', storageHazardClassB: 'OXIDIZERS' },
    'DECIDE',
    'otherOxidizers',
  ],
  [
    'CHEMICALS',
    'storageCompatibility',
    { storageHazardClassA: 'FLAMMABLES', storageHazardClassB: 'FLAMMABLES' },
    'MET',
  ],
  ['FLAMMABLE_LIQUIDS', 'flammableLiquidsCompliance', { roomOutsideCabinetL: 20 }, 'MET', 'nearestFlame'],
  [
    'FLAMMABLE_LIQUIDS',
    'flammableLiquidsCompliance',
    { ignitionSourceDistanceM: 20 },
    'MET',
    'vapourTravels',
  ],
  [
    'FLAMMABLE_LIQUIDS',
    'flammableLiquidsCompliance',
    { roomTotalL: 300 },
    'TO_PROVIDE',
    'extinguisherOutside',
    'nearestFlame',
  ],
  [
    'FLAMMABLE_LIQUIDS',
    'flammableLiquidsCompliance',
    { roomOutsideCabinetL: 20, transferVolumeL: 30 },
    'TO_PROVIDE',
    'nearestFlame',
  ],
  ['GAS_CYLINDERS', 'gasCylinderCompliance', { oxygenSeparationM: 6.1 }, 'MET'],
  ['GAS_CYLINDERS', 'gasCylinderCompliance', { oxygenSeparationM: 6.1, hoseNormalPressurePsi: 100 }, 'MET'],
  ['GAS_CYLINDERS', 'gasCylinderCompliance', { hoseNormalPressurePsi: 100 }, 'DECIDE', 'oxygenDistance'],
  ['CONFINED_SPACES', 'confinedSpaceDetermination', CLEAN_AIR, 'MET', 'badAir'],
  [
    'CONFINED_SPACES',
    'confinedSpaceDetermination',
    { ...CLEAN_AIR, hasEngulfmentPotential: true },
    'TO_PROVIDE',
  ],
  ['CONFINED_SPACES', 'confinedSpaceDetermination', { ...CLEAN_AIR, measuredOxygenPercent: 19 }, 'NOT_MET'],
  ['NOISE', 'noiseExposure', { segments: [{ levelDba: 117, hours: 1 }] }, 'NOT_MET'],
  ['NOISE', 'noiseExposure', { segments: [{ levelDba: 90, hours: 8 }] }, 'MET'],
  ['NOISE', 'noiseExposure', { segments: [{ levelDba: 100, hours: 1 }] }, 'MET', 'hoursOfNoise'],
  ['SILICA_DUST', 'silicaExposure', { samples: [{ concentrationUgM3: 20, hours: 8 }] }, 'MET'],
  [
    'SILICA_DUST',
    'silicaExposure',
    { samples: [{ concentrationUgM3: 60, hours: 2.5 }] },
    'DECIDE',
    'hoursSampled',
  ],
  ['SILICA_DUST', 'silicaExposure', { samples: [{ concentrationUgM3: 30, hours: 8 }] }, 'MET'],
  [
    'SILICA_DUST',
    'silicaExposure',
    { samples: [{ concentrationUgM3: 0.06, hours: 8 }] },
    'MET',
    'notMilligrams',
  ],
  ['POWER_LINES_UTILITIES', 'powerLineClearance', { voltageKv: 11 }, 'TO_PROVIDE', 'closestApproach'],
  ['POWER_LINES_UTILITIES', 'powerLineClearance', { voltageKv: 11, plannedClosestApproachM: 6.1 }, 'MET'],
  ['POWER_LINES_UTILITIES', 'powerLineClearance', { voltageKv: 1200 }, 'DECIDE'],
  ['ELECTRICAL', 'gfciCompliance', { voltage: 220, amperage: 16 }, 'NOT_MET', 'temporaryWiring', 'liveParts'],
  [
    'ELECTRICAL',
    'gfciCompliance',
    { voltage: 220, amperage: 16, hasGfciProtection: true },
    'MET',
    'liveParts',
  ],
  [
    'ELECTRICAL',
    'gfciCompliance',
    { voltage: 220, amperage: 16, isPermanentWiring: true },
    'MET',
    'extensionCord',
    'liveParts',
  ],
  ['ELECTRICAL', 'gfciCompliance', { voltage: 120, amperage: 20 }, 'NOT_MET', 'liveParts'],
  ['HAND_POWER_TOOLS', 'toolSetupCompliance', { workRestGapMm: 3 }, 'MET'],
  [
    'HAND_POWER_TOOLS',
    'toolSetupCompliance',
    { cleaningAirPressurePsi: 2 },
    'MET',
    'pressureInBar',
    'chipGuard',
  ],
]

/** A line's words with anything for its values. */
const worded = (line: Line) =>
  new RegExp(
    `^${english.taskResults.unjudged[line].replace(/[.()]/g, '\\$&').replace(/\{\{\w+\}\}/g, '.+')}$`,
  )

// No limits are passed, so the cases are judged without any of a company's own. The arrays are
// compared as a whole: an extra, missing or reordered line fails the case. `worded` anchors each
// pattern at both ends and lets any text stand for a value, so "1 hours" and "2 hours" would both
// pass; exact numbers need a test of their own.
test.each(CASES)('%s: %s of %o is %s', (activity, kind, typed, verdict, ...lines) => {
  expect(judge(activity, kind, typed)).toEqual([
    verdict,
    ...lines.map((line) => expect.stringMatching(worded(line))),
  ])
})

// The height of 3.5 m lies above the company's 3 m. The limit goes to the calculator and into the
// stored list, and the line must quote it as "3 m". The connector at 6 m in the table has no such
// limit and therefore expects no line.
test('connectors tie off from a limit that the company has set below the law', () => {
  const typed = { heightM: 3.5, isConnector: true }
  const own = { steelFallProtectionTriggerM: 3 }
  expect(judge('STEEL_ERECTION', 'steelErectionFallProtection', typed, own)).toEqual([
    'TO_PROVIDE',
    expect.stringContaining('connectors tie off from 3 m'),
  ])
})

// 29 × 0.0689476 is about 1.9995, which shows as 2.0 because one decimal is kept. The first
// element, the verdict, is skipped; the pressure line comes next, ahead of the one about the chip
// guard.
test('a pressure is given in bar beside the psi that was entered', () => {
  const [, line] = judge('HAND_POWER_TOOLS', 'toolSetupCompliance', { cleaningAirPressurePsi: 29 })
  expect(line).toContain('29 psi (2.0 bar)')
})
