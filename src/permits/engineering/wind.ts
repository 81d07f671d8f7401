/*
 * Turns a measured wind into m/s, shows it in four units and compares it with a limit. The
 * measured value must pass the shared check, but a missing limit or source does not cost the
 * reader the converted speeds. Those come back with a status that asks for the source. The
 * comparison itself is made in m/s on rounded numbers.
 */
import { num, select, text, type Calculator } from './calculator'
import { checkedOptions, type EngineeringResult, isBlank, makeEngineeringResult, roundTo } from './record'
import { checkStatedInputs, isStated, type StatedValue } from './statedValues'
import { SPEED_UNITS, unitDimension, unitFactor } from './units'

/**
 * Used both as the fields' preset and as the fallback in `run`, so the two agree.
 */
const PRESET = 'm/s'

const isSpeed = (unit: string) => unitDimension(unit) === 'speed'

/** A measured wind, in all units, against a stated limit. */
export function checkWind(
  measured: StatedValue,
  unit: string,
  limit: StatedValue,
  limitUnit: string,
  limitSource: string,
): EngineeringResult {
  const inputs = { measured, unit, limit, limitUnit, limitSource }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('wind', inputs, { status, warnings: [warning] })

  // Only the measured value is checked here. With the limit among the keys, leaving it out would
  // end in INCOMPLETE before the speeds were worked out.
  const checked = checkStatedInputs({ measured }, ['measured'])
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  if (!isSpeed(unit)) return refuse('INVALID_INPUT', 'unit must be a speed')

  // 36 km/h gives 10 m/s. The other units are derived from this unrounded number, so rounding does
  // not add up.
  const speed = measured.value! * unitFactor('speed', unit)
  const speeds = {
    'm/s': roundTo(speed, 3),
    'km/h': roundTo(speed * 3.6, 3),
    mph: roundTo(speed / 0.44704, 3),
    knot: roundTo(speed / (1852 / 3600), 3),
  }
  // A limit without a source is treated like no limit at all. Its unit is looked at only after
  // this, since it does not matter until there is a limit.
  if (!isStated(limit) || isBlank(limitSource)) {
    return makeEngineeringResult('wind', inputs, {
      status: 'SOURCE_REQUIRED',
      warnings: [
        'no wind limit is assumed: give the limit and its source (crane manual, client or site rule)',
      ],
      result: speeds,
      keepResult: true,
      unit: 'm/s',
    })
  }
  if (!isSpeed(limitUnit)) return refuse('INVALID_INPUT', 'limit unit must be a speed')

  const limitMs = roundTo(limit.value * unitFactor('speed', limitUnit), 3)
  // As both are shown: one speed in two units may differ by a trace for a computer.
  const isAbove = !(speeds['m/s'] <= limitMs)
  const options = checkedOptions(checked)
  // The spread comes first so that the review flag and the warnings below can add to what the
  // check found instead of being overwritten by it.
  return makeEngineeringResult('wind', inputs, {
    ...options,
    reviewRequired: options.reviewRequired || isAbove,
    warnings: [...options.warnings, ...(isAbove ? ['the measured wind is above the stated limit'] : [])],
    formulaReferences: ['1 knot = 1852/3600 m/s; 1 mph = 0.44704 m/s; 1 km/h = 1/3.6 m/s'],
    unit: 'm/s',
    sourceReferences: [limitSource],
    result: { ...speeds, limitMs, check: isAbove ? 'ABOVE_LIMIT' : 'WITHIN_LIMIT' },
  })
}

export const WIND: Calculator<EngineeringResult> = {
  group: 'CRANE',
  fields: [
    num('measured'),
    select('unit', SPEED_UNITS, { preset: PRESET, takesAlong: { choice: 'limitUnit', until: 'limit' } }),
    num('limit', { optional: true }),
    select('limitUnit', SPEED_UNITS, { preset: PRESET }),
    text('limitSource', { optional: true }),
  ],
  run: ({ unit, limitUnit, limitSource = '' }, read) =>
    checkWind(read('measured'), unit || PRESET, read('limit'), limitUnit || PRESET, limitSource),
}
