/*
 * Works out the volume of an upright cylinder twice, once for its full height and once up to the
 * fill level. The stated values are checked first, then turned into plain numbers and compared
 * with each other, and only then multiplied. A refusal at any stage returns a result with the same
 * inputs, a status and one warning.
 */
import { num, readAll, type Calculator } from './calculator'
import { checkedOptions, type EngineeringResult, makeEngineeringResult, numbersOf, roundTo } from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'

const NUMBERS = ['diameterM', 'heightM', 'fillLevelM'] as const

/** What a vertical tank holds, full and up to its fill level. */
export function calculateTankVolume(
  diameterM: StatedValue,
  heightM: StatedValue,
  fillLevelM: StatedValue,
): EngineeringResult {
  const inputs = { diameterM, heightM, fillLevelM }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('tank-volume', inputs, { status, warnings: [warning] })

  const checked = checkStatedInputs(inputs, NUMBERS)
  // The `!` holds because an outcome with a status comes with one warning.
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  const { diameterM: diameter, heightM: height, fillLevelM: level } = numbersOf(inputs)
  // A level of 0 is an empty tank and is allowed, unlike a diameter or height of 0.
  if (diameter <= 0 || height <= 0 || level < 0) return refuse('INVALID_INPUT', 'dimensions must be positive')
  if (level > height) return refuse('CONTRADICTORY_INPUT', 'the fill level is higher than the tank')

  // With a diameter of 2, a height of 3 and a level of 1.5 the area is about 3.1416 m², which
  // gives 9.424778 m³ in full and 4.712389 m³ up to the level.
  const area = (Math.PI / 4) * diameter ** 2
  return makeEngineeringResult('tank-volume', inputs, {
    ...checkedOptions(checked, [
      'vertical cylinder with flat bottom; the operating volume is the volume below the stated fill level',
    ]),
    formulaReferences: ['V = π/4 × D² × H'],
    unit: 'm³',
    result: {
      geometricVolumeM3: roundTo(area * height, 6),
      operatingVolumeM3: roundTo(area * level, 6),
      geometricVolumeL: roundTo(area * height * 1000, 3),
      operatingVolumeL: roundTo(area * level * 1000, 3),
    },
  })
}

export const TANK_VOLUME: Calculator<EngineeringResult> = {
  group: 'GEOMETRY',
  fields: NUMBERS.map((key) => num(key)),
  run: (_, read) => {
    const { diameterM, heightM, fillLevelM } = readAll(NUMBERS, read)
    return calculateTankVolume(diameterM, heightM, fillLevelM)
  },
}
