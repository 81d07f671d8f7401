/*
 * Adds up everything that hangs on the hook and compares it with a rated capacity read from a load
 * chart. The checks run from the identity of the crane, through the source of the chart, to the
 * numbers, and the first that fails ends the run as a refusal without a result. After that two
 * separate judgements are made: `check` says whether the load is within the capacity, `status`
 * whether somebody must look at the run.
 */
import { num, readAll, text, type Calculator } from './calculator'
import {
  checkedOptions,
  type EngineeringResult,
  isBlank,
  makeEngineeringResult,
  numbersOf,
  roundTo,
} from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'
import { NOT_A_PERMIT } from './wllCheck'

/**
 * Both lists also build the form, so their order is the order of its fields.
 */
const TEXTS = ['craneModel', 'configuration', 'loadChartReference', 'loadChartRevision'] as const
/**
 * All of these must be stated. The review threshold is left out because it is optional.
 */
const NUMBERS = ['radiusM', 'ratedCapacityKg', 'loadMassKg', 'riggingMassKg', 'hookBlockMassKg'] as const

export type CraneInputs = Record<(typeof TEXTS)[number], string> &
  Record<(typeof NUMBERS)[number] | 'reviewAboveUtilization', StatedValue> & { reviewRule?: string }

/** What hangs on the hook, against what the manufacturer's load chart allows. */
export function checkCraneCapacity(inputs: CraneInputs): EngineeringResult {
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('crane-capacity', { ...inputs }, { status, warnings: [warning] })

  if (isBlank(inputs.craneModel) || isBlank(inputs.configuration)) {
    return refuse('INCOMPLETE', 'give the crane model and configuration')
  }
  if (isBlank(inputs.loadChartReference) || isBlank(inputs.loadChartRevision)) {
    return refuse(
      'SOURCE_REQUIRED',
      "the rated capacity must come from the manufacturer's load chart: give its reference and revision",
    )
  }
  // Picks the required numbers alone, so that texts and the threshold stay out of the check.
  const stated = readAll(NUMBERS, (key) => inputs[key as (typeof NUMBERS)[number]])
  const checked = checkStatedInputs(stated, NUMBERS)
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  // Other assumed values may go on to a review; this one is what the load is judged against, so it
  // ends the run.
  if (inputs.ratedCapacityKg.state === 'ASSUMED') {
    return refuse('SOURCE_REQUIRED', 'the rated capacity cannot be assumed; read it from the load chart')
  }
  const {
    radiusM,
    ratedCapacityKg: rated,
    loadMassKg: load,
    riggingMassKg,
    hookBlockMassKg,
  } = numbersOf(stated)
  // Rigging and hook block may weigh 0, the others may not. A rated capacity above 0 also keeps
  // the division below finite.
  if (rated <= 0 || load <= 0 || riggingMassKg < 0 || hookBlockMassKg < 0 || radiusM <= 0) {
    return refuse('INVALID_INPUT', 'check the values')
  }

  // To the gram, as it is shown: for a computer 0.1 and 0.2 are a trace more than 0.3.
  const gross = roundTo(load + riggingMassKg + hookBlockMassKg, 3)
  // 7000 + 500 + 500 = 8000 kg on a rated 10000 kg is 0.8.
  const utilization = gross / rated
  const threshold = inputs.reviewAboveUtilization.value
  // Exactly at the threshold is not above it: with a limit of 0.8, 8000 of 10000 kg passes and
  // 8001 kg asks for a review. Without a threshold this is false.
  const isAbove = threshold !== null && roundTo(utilization, 6) > threshold
  const check = gross <= rated ? 'PASS' : 'FAIL'
  const options = checkedOptions(checked, [
    'rated capacity read from the stated load chart for this exact configuration and radius',
  ])
  // Replaces the status from `options`, so it has to be spread before this one. An overload does
  // not change the status: such a run can be VALID with `check` FAIL, keeps its numbers, and has
  // `reviewRequired` set.
  const status = isAbove ? 'REVIEW_REQUIRED' : options.status
  // Only worded into the warning; it has no part in the decision.
  const rule = isBlank(inputs.reviewRule) ? 'rule not named' : inputs.reviewRule
  return makeEngineeringResult(
    'crane-capacity',
    { ...inputs },
    {
      ...options,
      status,
      reviewRequired: status !== 'VALID' || check === 'FAIL',
      warnings: [
        ...options.warnings,
        ...(isAbove
          ? [`utilisation above the organisation's review threshold (${threshold}) - ${rule}`]
          : []),
        ...(check === 'FAIL'
          ? ['the gross load exceeds the rated capacity at this radius and configuration']
          : []),
      ],
      conditions: [
        NOT_A_PERMIT,
        'Ground bearing, wind and deductions stated by the manufacturer must still be checked.',
      ],
      formulaReferences: ['Gross load = load + rigging + hook block', 'Utilisation = gross / rated capacity'],
      normalizedInputs: { radiusM, grossKg: gross },
      unit: 'kg',
      limits: { ratedCapacityKg: rated, ...(threshold !== null && { reviewAboveUtilization: threshold }) },
      sourceReferences: [
        `${inputs.craneModel} / ${inputs.configuration} / load chart ${inputs.loadChartReference} rev ${inputs.loadChartRevision}`,
      ],
      result: {
        grossLoadKg: gross,
        ratedCapacityKg: rated,
        utilization: roundTo(utilization, 4),
        remainingCapacityKg: roundTo(rated - gross, 3),
        check,
      },
    },
  )
}

export const CRANE_CAPACITY: Calculator<EngineeringResult> = {
  group: 'CRANE',
  fields: [
    ...TEXTS.map((key) => text(key)),
    ...NUMBERS.map((key) => num(key)),
    num('reviewAboveUtilization', { optional: true }),
    text('reviewRule', { optional: true }),
  ],
  // Texts that were not filled in become empty, so the blank checks refuse them.
  run: (raw, read) =>
    checkCraneCapacity({
      craneModel: raw.craneModel ?? '',
      configuration: raw.configuration ?? '',
      loadChartReference: raw.loadChartReference ?? '',
      loadChartRevision: raw.loadChartRevision ?? '',
      ...readAll([...NUMBERS, 'reviewAboveUtilization'] as const, read),
      reviewRule: raw.reviewRule,
    }),
}
