/*
 * Turns air samples of one shift into an eight-hour average, compares it with the action level and
 * the PEL, and derives when to monitor again. Samples are validated before anything is summed. The
 * two verdicts then feed the choice of the next monitoring step, and a surveillance verdict is
 * added when respirator days are given. Company limits replace the values from LAW one by one.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { check } from './check'
import { isAbove, isAtLeast } from './comparisons'
import { exceedOneDay, SURVEILLANCE_DAYS_PER_YEAR } from './dayOfWork'

/**
 * The divisor is fixed and does not follow the sampled hours: 40 for 10 h averages to 50, not 40.
 */
const SHIFT_HOURS = 8

interface SilicaSample {
  concentrationUgM3: number
  hours: number
}

/**
 * For the two optional answers null and a missing value mean the same.
 */
export interface SilicaInputs {
  samples: readonly SilicaSample[]
  isInitialMonitoring: boolean
  previousResultBelowActionLevel7DaysApart?: boolean | null
  respiratorDaysPerYear?: number | null
}

type MonitoringAction = 'MAY_DISCONTINUE' | 'REPEAT_WITHIN_6_MONTHS' | 'REPEAT_WITHIN_3_MONTHS'

/**
 * Each sample is checked before the total, so the day's hours are judged only when they are all
 * positive. An empty list is refused, since its sum of 0 would otherwise pass as clean air.
 */
function checkSamples(samples: readonly SilicaSample[]) {
  if (samples.length === 0) throw new Error('At least one sample is required.')
  for (const { concentrationUgM3, hours } of samples) {
    check({ concentrationUgM3 }, 'must be zero or a positive number')
    check({ hours }, 'must be a positive number')
  }
  if (exceedOneDay(samples)) throw new Error('Total sample hours cannot exceed 24.')
}

/**
 * Runs only when a number was given. 0 days is such a number and yields false, whereas null leaves
 * the field out of the result.
 */
function judgeRespiratorDays(respiratorDaysPerYear: number) {
  check({ respiratorDaysPerYear }, 'must be zero or a positive number')
  return { medicalSurveillanceRequired: respiratorDaysPerYear >= SURVEILLANCE_DAYS_PER_YEAR }
}

/** 29 CFR 1926.1153(d)(2)(iii): below the action level monitoring ends after the first result or the second. */
function nextMonitoring(
  inputs: SilicaInputs,
  abovePel: boolean,
  atOrAboveActionLevel: boolean,
): MonitoringAction {
  // Comes first so that an average above the PEL decides the step even if company limits put the
  // PEL below the action level.
  if (abovePel) return 'REPEAT_WITHIN_3_MONTHS'
  // An unknown earlier result counts as unconfirmed, so a later average of 24 is repeated within
  // six months, while the same average in initial monitoring may end it.
  const confirmed = inputs.isInitialMonitoring || inputs.previousResultBelowActionLevel7DaysApart
  return !atOrAboveActionLevel && confirmed ? 'MAY_DISCONTINUE' : 'REPEAT_WITHIN_6_MONTHS'
}

/** Silica breathed in one shift; time that was not sampled counts as clean air. */
export function silicaExposure(
  inputs: SilicaInputs,
  {
    silicaActionLevelUgM3 = LAW.silicaActionLevelUgM3,
    silicaPelUgM3 = LAW.silicaPelUgM3,
  }: GoverningValues = {},
) {
  const { samples, respiratorDaysPerYear } = inputs
  checkSamples(samples)
  const dose = samples.reduce((sum, { concentrationUgM3, hours }) => sum + concentrationUgM3 * hours, 0)
  const twaUgM3 = dose / SHIFT_HOURS
  const atOrAboveActionLevel = isAtLeast(twaUgM3, silicaActionLevelUgM3)
  const abovePel = isAbove(twaUgM3, silicaPelUgM3)
  // Spreading null-check's false adds no property, which keeps an unanswered question apart from a
  // negative verdict.
  return {
    twaUgM3,
    atOrAboveActionLevel,
    abovePel,
    monitoringAction: nextMonitoring(inputs, abovePel, atOrAboveActionLevel),
    ...(respiratorDaysPerYear != null && judgeRespiratorDays(respiratorDaysPerYear)),
  }
}
