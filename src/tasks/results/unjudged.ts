import type english from '@/locales/en'
import { isAtLeast } from '../calculators/comparisons'
import { companyLimitsOf } from './companyLimits'
import type { Statement, Verdict } from './statement'
import { answerFor, type ByKind, type StoredCalculation } from './storedResult'
import { fixed, plain, type Translate } from './words'

/** What the cited rule asks beyond what the form could judge. */
interface Unjudged {
  says: keyof (typeof english.tasks)['unjudged']
  values?: Record<string, string>
  /** Where this alone decides about the work. */
  verdict?: Verdict
}

type Lines = (Unjudged | false | undefined)[]

/** 29 CFR 1926.501(b)(1) reads "6 feet (1.8 m)", and 6 feet are 1.8288 m. */
const FALL_PROTECTION_AS_WRITTEN_M = 1.8
const SHIFT_HOURS = 8
const SUSPENSION_ROPE_FACTOR = 6
/** Of more legs than these, nobody knows which ones the load hangs on. */
const COUNTED_LEGS = 3
const BAR_PER_PSI = 0.0689476

const isGiven = (value: number | null | undefined): value is number => typeof value === 'number'

const LINES: Partial<ByKind<NonNullable<StoredCalculation['outputs']>['kind'], undefined, Lines>> = {
  protectiveSystem: ({ requirement, madeEntirelyInStableRock }) => [
    requirement === 'NOT_REQUIRED_BELOW_THRESHOLD' && !madeEntirelyInStableRock && { says: 'caveIn' },
  ],

  fallProtectionTrigger: ({ fallProtectionRequired, workingHeightM = 0 }) => [
    fallProtectionRequired === false &&
      isAtLeast(workingHeightM, FALL_PROTECTION_AS_WRITTEN_M) && {
        says: 'heightAsWritten',
        verdict: 'TO_PROVIDE',
      },
  ],

  steelErectionFallProtection: ({ tier, governingLimits }) => {
    const own = companyLimitsOf(governingLimits).find(({ key }) => key === 'steelFallProtectionTriggerM')
    return [
      tier === 'CONNECTOR_ALTERNATE_PROTECTION' &&
        own && { says: 'connectorsTieOff', values: { limit: plain(own.effective) }, verdict: 'TO_PROVIDE' },
    ]
  },

  steelErectionBoltCheck: ({ compliant }) => [compliant && { says: 'columnsAndFrames' }],

  scaffoldCompliance: ({ capacityCompliant }, _, { ratedCapacityKg = 0, maxIntendedLoadKg = 0 }) => {
    const ropes = maxIntendedLoadKg * SUSPENSION_ROPE_FACTOR
    return [
      capacityCompliant &&
        ratedCapacityKg < ropes && { says: 'suspensionRopes', values: { capacity: plain(ropes) } },
    ]
  },

  demolitionChuteSafety: () => [{ says: 'chuteGate' }],

  slingTension: ({ compliant, tensionPerLegKg }, _, { legs = 0, ratedCapacityPerLegKg }) => {
    const onThree = ((tensionPerLegKg ?? 0) * legs) / COUNTED_LEGS
    const couldPass =
      compliant !== false && legs > COUNTED_LEGS && !(Number(ratedCapacityPerLegKg) >= onThree)
    return [
      couldPass && { says: 'threeLegs', values: { tension: fixed(onThree, 0) }, verdict: 'DECIDE' },
      compliant == null && { says: 'slingCapacity', verdict: 'TO_PROVIDE' },
    ]
  },

  nioshLift: ({ outOfRange }) => [!outOfRange && { says: 'liftsInAnHour' }],

  hotWorkFireWatch: ({ fireWatchRequired }) => [fireWatchRequired === false && { says: 'sparksBeyond' }],

  storageCompatibility: ({ compatible }, _, { storageHazardClassA: a, storageHazardClassB: b }) => {
    const beside = a === 'ACIDS' ? b : b === 'ACIDS' && a
    return [
      compatible &&
        beside && { says: beside === 'ACIDS' ? 'oxidizingAcids' : 'acidsBeside', verdict: 'DECIDE' },
    ]
  },

  confinedSpaceDetermination: ({ isPermitRequiredConfinedSpace }) => [
    isPermitRequiredConfinedSpace === false && { says: 'badAir' },
  ],

  silicaExposure: (_result, _, { samples = [] }) => {
    const hours = samples.reduce((sum, sample) => sum + sample.hours, 0)
    return [hours < SHIFT_HOURS && { says: 'hoursSampled', values: { hours: plain(hours) } }]
  },

  powerLineClearance: ({ requiresUtilityOrEngineerDetermination, clearanceCompliant }) => [
    !requiresUtilityOrEngineerDetermination &&
      clearanceCompliant == null && { says: 'closestApproach', verdict: 'TO_PROVIDE' },
  ],

  gfciCompliance: ({ ruleApplies }, _, receptacle) => [
    ruleApplies === false &&
      receptacle.isPermanentWiring === false &&
      !receptacle.hasGfciProtection &&
      !receptacle.hasAssuredGroundingProgram && { says: 'temporaryWiring', verdict: 'NOT_MET' },
  ],

  toolSetupCompliance: (_result, _, tools) => {
    const pressures = [tools.cleaningAirPressurePsi, tools.nailerPressurePsi, tools.sprayGunPressurePsi]
      .filter(isGiven)
      .map((psi) => `${plain(psi)} psi (${fixed(psi * BAR_PER_PSI, 1)} bar)`)
    return [pressures.length > 0 && { says: 'pressureInBar', values: { pressures: pressures.join(' · ') } }]
  },
}

/** What stands in warning tone under a result, on the screen and on paper. */
export const unjudgedBy = (calculation: StoredCalculation, t: Translate): Statement[] =>
  (answerFor(LINES, calculation, undefined) ?? [])
    .filter((line) => line !== undefined && line !== false)
    .map(({ says, values, verdict }) => ({ text: t(`unjudged.${says}`, values), verdict }))
