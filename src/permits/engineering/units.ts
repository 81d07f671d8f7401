/*
 * Converts a number between two units of the same dimension. The tables give each unit's size in a
 * base unit, so a conversion multiplies by one factor and divides by the other. Temperatures have
 * shifted zero points and go through kelvin instead. Other calculators can use the lookups and
 * factors without `convertUnit`, as the wind check does for speeds.
 */
import { makeEngineeringResult, roundTo } from './record'

/** Each dimension's units, with what one of them is in the dimension's base unit. */
export const UNIT_TABLES = {
  length: { mm: 0.001, cm: 0.01, m: 1, km: 1000, in: 0.0254, ft: 0.3048, yd: 0.9144, mile: 1609.344 },
  area: { 'mm²': 0.000001, 'cm²': 0.0001, 'm²': 1, 'in²': 0.00064516, 'ft²': 0.09290304, 'yd²': 0.83612736 },
  volume: {
    'mm³': 0.000000001,
    'cm³': 0.000001,
    'm³': 1,
    L: 0.001,
    mL: 0.000001,
    'in³': 0.000016387064,
    'ft³': 0.028316846592,
    'US gal': 0.003785411784,
    'Imp gal': 0.00454609,
  },
  mass: { mg: 0.000001, g: 0.001, kg: 1, t: 1000, lb: 0.45359237, oz: 0.028349523125 },
  force: { N: 1, kN: 1000, kgf: 9.80665, lbf: 4.4482216152605 },
  pressure: { Pa: 1, kPa: 1000, MPa: 1_000_000, bar: 100_000, psi: 6894.757293168, 'kgf/cm²': 98066.5 },
  speed: { 'm/s': 1, 'km/h': 1 / 3.6, mph: 0.44704, knot: 1852 / 3600 },
  /** Converted through kelvin. */
  temperature: { '°C': null, '°F': null, K: null },
  angle: { deg: Math.PI / 180, rad: 1 },
  time: { s: 1, min: 60, h: 3600, day: 86_400 },
  energy: { J: 1, kJ: 1000, MJ: 1_000_000, Wh: 3600, kWh: 3_600_000, ft·lbf: 1.3558179483314 },
  power: { W: 1, kW: 1000, MW: 1_000_000, hp: 745.69987158227 },
} as const satisfies Record<string, Record<string, number | null>>

export type Dimension = keyof typeof UNIT_TABLES

export const DIMENSIONS = Object.keys(UNIT_TABLES) as Dimension[]
export const SPEED_UNITS = Object.keys(UNIT_TABLES.speed)

/**
 * Finds the first dimension that lists the unit, spelled exactly so. No unit stands in two
 * dimensions, and a new one must keep to that or the later table is never reached. `Object.hasOwn`
 * keeps inherited names such as `constructor` from passing as units.
 */
export const unitDimension = (unit: string): Dimension | null =>
  DIMENSIONS.find((dimension) => Object.hasOwn(UNIT_TABLES[dimension], unit)) ?? null

/**
 * The cast hides that temperatures hold null, so callers must handle that dimension before asking.
 * The unit must belong to the dimension, otherwise this gives undefined.
 */
export const unitFactor = (dimension: Dimension, unit: string) =>
  (UNIT_TABLES[dimension] as Record<string, number>)[unit]!

/**
 * Takes whatever is not °C or °F as kelvin. 212 °F is 180 × 5/9 = 100 above freezing, so 373.15 K.
 */
export function toKelvin(value: number, unit: string) {
  if (unit === '°C') return value + 273.15
  return unit === '°F' ? (value - 32) * (5 / 9) + 273.15 : value
}

export function fromKelvin(kelvin: number, unit: string) {
  if (unit === '°C') return kelvin - 273.15
  return unit === '°F' ? (kelvin - 273.15) * (9 / 5) + 32 : kelvin
}

export function convertUnit(value: number, from: string, to: string) {
  const inputs = { value, from, to }
  const refuse = (status: 'INVALID_INPUT' | 'OUT_OF_RANGE', warning: string) =>
    makeEngineeringResult('unit-converter', inputs, { status, warnings: [warning] })

  if (!Number.isFinite(value)) return refuse('INVALID_INPUT', 'value is not a number')
  const [dimension, target] = [unitDimension(from), unitDimension(to)]
  if (!dimension || !target) return refuse('INVALID_INPUT', 'unknown unit')
  if (dimension !== target) return refuse('INVALID_INPUT', `cannot convert ${dimension} to ${target}`)

  // This has to come before `unitFactor`, which has no number for these units. The result's factor
  // is null because no single factor fits a scale with a shifted zero.
  if (dimension === 'temperature') {
    const kelvin = toKelvin(value, from)
    // Exactly 0 K is allowed, while −300 °C becomes −26.85 K and is refused.
    if (kelvin < 0) return refuse('OUT_OF_RANGE', 'below absolute zero')
    return makeEngineeringResult('unit-converter', inputs, {
      result: { value: roundTo(fromKelvin(kelvin, to), 9), factor: null },
      unit: to,
      normalizedInputs: { kelvin },
      formulaReferences: ['K = °C + 273.15; °F = K × 9/5 − 459.67'],
    })
  }
  // For 2 ft in inches this is 0.3048 / 0.0254, or 12, and the value becomes 24. The normalized
  // value is 2 × 0.3048 = 0.6096 m.
  const factor = unitFactor(dimension, from) / unitFactor(dimension, to)
  return makeEngineeringResult('unit-converter', inputs, {
    result: { value: roundTo(value * factor, 12), factor: roundTo(factor, 15) },
    unit: to,
    normalizedInputs: { siValue: value * unitFactor(dimension, from) },
    formulaReferences: [`1 ${from} = ${factor} ${to} (exact definition)`],
  })
}
