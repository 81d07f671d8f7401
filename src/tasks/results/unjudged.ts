/*
 * Adds what a calculator's answer leaves open, such as a rule the form did not ask about or a
 * number that looks like the wrong unit. LINES maps a kind of result to a function over its stored
 * result and inputs; each returns lines, with false or undefined where a line does not apply.
 * `unjudgedBy` finds the function through `answerFor`, appends the notice about unread limits,
 * drops the empty entries and translates the rest. A line's verdict can raise the overall one,
 * which is how a compliant result may still end as DECIDE.
 */
import type english from '@/locales/en'
import type { StorageHazardClass } from '../calculators/chemicalStorage'
import { isAtLeast } from '../calculators/comparisons'
import { companyLimitsOf } from './companyLimits'
import type { Statement, Verdict } from './statement'
import { answerFor, type ByKind, type StoredCalculation } from './storedResult'
import { fixed, plain, type Translate } from './words'

/** What the cited rule asks beyond what the form could judge. */
interface Unjudged {
  /**
   * Typed by the English texts, so a line without wording does not compile.
   */
  says: keyof (typeof english.taskResults)['unjudged']
  values?: Record<string, string>
  /** Where this alone decides about the work. */
  verdict?: Verdict
}

/** What nobody can tell from the classes of two chemicals that no rule keeps apart. */
function leftToDataSheets(a: StorageHazardClass, b: StorageHazardClass): Unjudged['says'] | undefined {
  // Asks about either side, so the order of the two classes never matters.
  const has = (hazardClass: StorageHazardClass) => a === hazardClass || b === hazardClass
  // Acids are asked about before bases, and the first match wins: acids with flammables give
  // `acidsBeside`, bases with flammables `basesBeside`, flammables with water reactives
  // `otherClasses`.
  if (a !== b) {
    if (has('ACIDS')) return 'acidsBeside'
    return has('BASES') ? 'basesBeside' : 'otherClasses'
  }
  // Both sides are the same class from here on. Two lots of flammables fall through to undefined
  // and get no line.
  if (has('ACIDS')) return 'oxidizingAcids'
  return has('OXIDIZERS') ? 'otherOxidizers' : undefined
}

type Lines = (Unjudged | false | undefined)[]

/** 29 CFR 1926.501(b)(1) reads "6 feet (1.8 m)", and 6 feet are 1.8288 m. */
const FALL_PROTECTION_AS_WRITTEN_M = 1.8
const SHIFT_HOURS = 8
const SUSPENSION_ROPE_FACTOR = 6
/** The lifting equation knows no higher place for the hands, at either end of a lift. */
const HIGHEST_HANDS_CM = 175
const BAR_PER_PSI = 0.0689476

/** Permits ask for tonnes, and laboratories write milligrams. Hardly anybody lifts less than this, or breathes less dust. */
const LEAST_LOAD_KG = 100
const LEAST_DUST_UG_M3 = 1

/**
 * Keeps 0 as an answer, which a plain truth test would drop.
 */
const isGiven = (value: number | null | undefined): value is number => typeof value === 'number'

const hoursOf = (periods: readonly { hours: number }[]) => periods.reduce((sum, { hours }) => sum + hours, 0)

/**
 * The words are typed undefined because these functions return keys and values; translation waits
 * until `unjudgedBy`.
 */
const LINES: Partial<ByKind<NonNullable<StoredCalculation['outputs']>['kind'], undefined, Lines>> = {
  protectiveSystem: ({ requirement, madeEntirelyInStableRock }) => [
    requirement === 'NOT_REQUIRED_BELOW_THRESHOLD' && !madeEntirelyInStableRock && { says: 'caveIn' },
  ],

  // Compares with false, so a missing answer adds nothing. At 1.79 m the line is `dangersBelow`;
  // at 1.8 m it is `heightAsWritten` with TO_PROVIDE; at 1.83 m protection is already required and
  // no line is added.
  fallProtectionTrigger: ({ fallProtectionRequired, workingHeightM = 0 }) => [
    fallProtectionRequired === false &&
      (isAtLeast(workingHeightM, FALL_PROTECTION_AS_WRITTEN_M)
        ? { says: 'heightAsWritten', verdict: 'TO_PROVIDE' }
        : { says: 'dangersBelow' }),
  ],

  steelErectionFallProtection: ({ tier, governingLimits }, _, { heightM = 0 }) => {
    // Undefined when no such limit of the company's is found, and then connectors get no line.
    const own = companyLimitsOf(governingLimits).find(({ key }) => key === 'steelFallProtectionTriggerM')
    return [
      tier === 'GENERAL_DUTY_BELOW_TRIGGER' &&
        isAtLeast(heightM, FALL_PROTECTION_AS_WRITTEN_M) && { says: 'onlyErectors' },
      tier === 'CONNECTOR_ALTERNATE_PROTECTION' &&
        own && { says: 'connectorsTieOff', values: { limit: plain(own.effective) }, verdict: 'TO_PROVIDE' },
    ]
  },

  steelErectionBoltCheck: ({ compliant }) => [compliant && { says: 'columnsAndFrames' }],

  scaffoldCompliance: ({ capacityCompliant }, _, { ratedCapacityKg = 0, maxIntendedLoadKg = 0 }) => {
    // An intended load of 100 kg gives 600 kg. A rated 400 kg gets the line, while exactly 600 kg
    // does not, since the comparison is strict.
    const ropes = maxIntendedLoadKg * SUSPENSION_ROPE_FACTOR
    return [
      capacityCompliant &&
        ratedCapacityKg < ropes && { says: 'suspensionRopes', values: { capacity: plain(ropes) } },
    ]
  },

  // The loose comparison catches null and undefined alike, but not false: a failed check was
  // judged.
  ladderSetupCompliance: ({ baseSetupCompliant, loadCapacityCompliant }) => [
    (baseSetupCompliant == null || loadCapacityCompliant == null) && { says: 'ladderPartly' },
  ],

  // The steep chute line is for a drop that needs no enclosed chute while the slope does, as with
  // 4.9 m at 60°. The gate line is added to every chute result.
  demolitionChuteSafety: ({ enclosedChuteRequired, chuteSectionMustBeFullyEnclosed }) => [
    enclosedChuteRequired === false && chuteSectionMustBeFullyEnclosed && { says: 'steepChute' },
    { says: 'chuteGate' },
  ],

  // A missing load defaults to the threshold itself, so it is not mistaken for tonnes; 4.5 is.
  slingTension: ({ compliant }, _, { loadKg = LEAST_LOAD_KG }) => [
    compliant == null && { says: 'slingCapacity', verdict: 'TO_PROVIDE' },
    loadKg < LEAST_LOAD_KG && { says: 'notTonnes', values: { load: plain(loadKg) } },
  ],

  nioshLift: ({ outOfRange }, _, { verticalCm = 0, verticalTravelCm = 0 }) => {
    // The travel is added to the starting height: 130 cm plus 60 cm is 190 cm, above the 175 cm
    // limit.
    const highest = verticalCm + verticalTravelCm
    return [
      !outOfRange &&
        highest > HIGHEST_HANDS_CM && {
          says: 'handsTooHigh',
          values: { height: plain(highest) },
          verdict: 'DECIDE',
        },
      !outOfRange && { says: 'liftsInAnHour' },
    ]
  },

  hotWorkFireWatch: ({ fireWatchRequired }) => [fireWatchRequired === false && { says: 'sparksBeyond' }],

  // The clearance has three states: true gives `vapourTravels`, unanswered gives `nearestFlame`,
  // and false gives neither, as it is already judged.
  flammableLiquidsCompliance: ({ roomExtinguisherWithin3mOfDoorRequired, ignitionClearanceCompliant }) => [
    roomExtinguisherWithin3mOfDoorRequired && { says: 'extinguisherOutside' },
    ignitionClearanceCompliant && { says: 'vapourTravels' },
    ignitionClearanceCompliant == null && { says: 'nearestFlame' },
  ],

  gasCylinderCompliance: ({ storageSeparationCompliant }) => [
    storageSeparationCompliant == null && { says: 'oxygenDistance', verdict: 'DECIDE' },
  ],

  storageCompatibility: ({ compatible }, _, { storageHazardClassA: a, storageHazardClassB: b }) => {
    // Stays falsy for an incompatible pair or a missing class, so a pair already judged NOT_MET
    // gets no DECIDE on top.
    const says = compatible && a && b && leftToDataSheets(a, b)
    return [says && { says, verdict: 'DECIDE' }]
  },

  confinedSpaceDetermination: ({ isPermitRequiredConfinedSpace }) => [
    isPermitRequiredConfinedSpace === false && { says: 'badAir' },
  ],

  noiseExposure: ({ exposureCompliant }, _, { segments }) => {
    const hours = hoursOf(segments ?? [])
    // One compliant hour at 100 dBA is reported as 1 hour of 8. Without stored segments there is
    // no line, although the sum would be 0.
    return [
      exposureCompliant &&
        segments &&
        hours < SHIFT_HOURS && { says: 'hoursOfNoise', values: { hours: plain(hours) } },
    ]
  },

  silicaExposure: (_result, _, { samples = [] }): Lines => {
    // Missing samples add up to 0 hours and so do get the line, with DECIDE. Samples of 2.5 hours
    // get it too.
    const hours = hoursOf(samples)
    // Takes the first sample above 0 and below 1, such as 0.06. A true zero is left alone.
    const inMilligrams = samples.find(({ concentrationUgM3: dust }) => dust > 0 && dust < LEAST_DUST_UG_M3)
    return [
      hours < SHIFT_HOURS && { says: 'hoursSampled', values: { hours: plain(hours) }, verdict: 'DECIDE' },
      inMilligrams && {
        says: 'notMilligrams',
        values: { concentration: plain(inMilligrams.concentrationUgM3) },
      },
    ]
  },

  powerLineClearance: ({ requiresUtilityOrEngineerDetermination, clearanceCompliant }) => [
    !requiresUtilityOrEngineerDetermination &&
      clearanceCompliant == null && { says: 'closestApproach', verdict: 'TO_PROVIDE' },
  ],

  gfciCompliance: ({ ruleApplies }, _, receptacle) => {
    const { isPermanentWiring, hasGfciProtection, hasAssuredGroundingProgram } = receptacle
    // Means that the rule did not apply and nothing else protects the outlet. Wiring of unknown
    // kind then gets neither of the two lines below, because one compares with false and the other
    // needs true.
    const isUnprotected = ruleApplies === false && !hasGfciProtection && !hasAssuredGroundingProgram
    return [
      isUnprotected && isPermanentWiring === false && { says: 'temporaryWiring', verdict: 'NOT_MET' },
      isUnprotected && isPermanentWiring && { says: 'extensionCord' },
      { says: 'liveParts' },
    ]
  },

  toolSetupCompliance: (_result, _, tools) => {
    // Zero is kept as a pressure. Each is shown in both units, so 29 psi reads as "29 psi (2.0
    // bar)".
    const pressures = [tools.cleaningAirPressurePsi, tools.nailerPressurePsi, tools.sprayGunPressurePsi]
      .filter(isGiven)
      .map((psi) => `${plain(psi)} psi (${fixed(psi * BAR_PER_PSI, 1)} bar)`)
    return [
      pressures.length > 0 && { says: 'pressureInBar', values: { pressures: pressures.join(' · ') } },
      isGiven(tools.cleaningAirPressurePsi) && { says: 'chipGuard' },
    ]
  },
}

/** Where the organisation's own limits could not be read, the work was judged by the law's. */
const ownLimitsOf = ({ outputs }: StoredCalculation): Lines => [
  outputs?.areOwnLimitsUnread === true && { says: 'ownLimits' },
]

/** What stands in warning tone under a result, on the screen and on paper. */
export const unjudgedBy = (calculation: StoredCalculation, t: Translate): Statement[] =>
  [...(answerFor(LINES, calculation, undefined) ?? []), ...ownLimitsOf(calculation)]
    .filter((line) => line !== undefined && line !== false)
    .map(({ says, values, verdict }) => ({ text: t(`taskResults:unjudged.${says}`, values), verdict }))
