/*
 * Calculates metal area, volumes and mass of straight pipes from the outside diameter and either
 * the wall or the bore. Whichever of the two is given, the run settles on one inside diameter in
 * metres, and everything after that is derived from it. Missing, contradictory or impossible input
 * ends the run early as a refusal. The results go back to millimetres only when they are written
 * out.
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
import { checkStatedInputs, isStated, type StatedValue } from './statedValues'

/**
 * Wall and inside diameter are both listed, though one is enough; `calculatePipe` decides which of
 * them is required.
 */
const NUMBERS = [
  'outsideDiameterMm',
  'wallThicknessMm',
  'insideDiameterMm',
  'lengthM',
  'densityKgM3',
  'quantity',
] as const

export type PipeInputs = Record<(typeof NUMBERS)[number], StatedValue> & { densitySource: string }

/** Two statements of one diameter may differ by a thousandth of a millimetre. */
const SAME_DIAMETER_M = 0.000001

const circle = (diameter: number) => (Math.PI / 4) * diameter ** 2

/** Mass, areas and volumes of straight pipes. */
export function calculatePipe(inputs: PipeInputs): EngineeringResult {
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('pipe', { ...inputs }, { status, warnings: [warning] })

  const hasWall = isStated(inputs.wallThicknessMm)
  if (!hasWall && !isStated(inputs.insideDiameterMm)) {
    return refuse('INCOMPLETE', 'give the wall thickness or the inside diameter')
  }
  const stated = {
    od: inputs.outsideDiameterMm,
    len: inputs.lengthM,
    density: inputs.densityKgM3,
    qty: inputs.quantity,
  }
  // Where both are given the wall leads, and the inside diameter serves only for the comparison
  // below.
  const bore = hasWall ? { wall: inputs.wallThicknessMm } : { id: inputs.insideDiameterMm }
  const checked = checkStatedInputs({ ...stated, ...bore }, [
    'od',
    'len',
    'density',
    'qty',
    ...Object.keys(bore),
  ])
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  if (isBlank(inputs.densitySource)) return refuse('SOURCE_REQUIRED', 'state where the density comes from')

  const { od: odMm, len: length, density, qty: quantity } = numbersOf(stated)
  const od = odMm / 1000
  // Null means not given, which is what switches the comparison off.
  const givenId = isStated(inputs.insideDiameterMm) ? inputs.insideDiameterMm.value / 1000 : null
  // An outside diameter of 114.3 mm with a 6.02 mm wall leaves 102.26 mm. The `!` holds because a
  // run with neither value has been refused above.
  const id = isStated(inputs.wallThicknessMm) ? od - (2 * inputs.wallThicknessMm.value) / 1000 : givenId!
  // Written as a negated `<=` so that NaN is refused too; a plain `>` would let it through. For a
  // bore of 102.26 mm, a stated 102.3 mm is 0.04 mm off and contradicts.
  if (givenId !== null && !(Math.abs(id - givenId) <= SAME_DIAMETER_M)) {
    return refuse('CONTRADICTORY_INPUT', 'the inside diameter does not match OD − 2 × wall')
  }
  // Only whole pieces are counted, so a quantity of 1.5 is refused.
  if (od <= 0 || length <= 0 || density <= 0 || quantity <= 0 || !Number.isInteger(quantity)) {
    return refuse(
      'INVALID_INPUT',
      'dimensions, density and quantity must be positive (quantity a whole number)',
    )
  }
  // Below 0 means a wall thicker than half the outside diameter: 100 mm with a 60 mm wall gives
  // −20 mm. Exactly 0 is allowed and is a solid bar.
  if (id < 0 || id >= od) {
    return refuse(
      'INVALID_INPUT',
      'the inside diameter must be at least 0 and smaller than the outside diameter',
    )
  }

  // 100 mm outside and 80 mm inside give about 0.002827 m² of metal; at 7850 kg/m³ that is 22.2 kg
  // per metre, and 133.2 kg for a 6 m piece.
  const area = circle(od) - circle(id)
  const mass = area * length * density
  return makeEngineeringResult(
    'pipe',
    { ...inputs },
    {
      ...checkedOptions(checked, ['hollow circular cylinder, uniform wall, no coating or lining']),
      normalizedInputs: { odM: od, idM: id, lengthM: length, densityKgM3: density, quantity },
      formulaReferences: [
        'Metal area = π/4 × (OD² − ID²)',
        'Material volume = metal area × length',
        'Mass = material volume × density',
        'Mass per metre = metal area × density',
      ],
      intermediateResults: { metalAreaM2: roundTo(area, 9) },
      unit: 'kg',
      sourceReferences: [inputs.densitySource],
      result: {
        odMm: roundTo(od * 1000, 4),
        idMm: roundTo(id * 1000, 4),
        wallMm: roundTo(((od - id) / 2) * 1000, 4),
        metalAreaMm2: roundTo(area * 1_000_000, 3),
        internalAreaMm2: roundTo(circle(id) * 1_000_000, 3),
        externalAreaMm2: roundTo(circle(od) * 1_000_000, 3),
        internalVolumeM3: roundTo(circle(id) * length, 9),
        externalVolumeM3: roundTo(circle(od) * length, 9),
        materialVolumeM3: roundTo(area * length, 9),
        massPerMetreKg: roundTo(area * density, 4),
        massPerPieceKg: roundTo(mass, 4),
        totalMassKg: roundTo(mass * quantity, 4),
        densitySource: inputs.densitySource,
      },
    },
  )
}

export const PIPE: Calculator<EngineeringResult> = {
  group: 'PIPE',
  fields: [
    num('outsideDiameterMm'),
    num('wallThicknessMm', { optional: true }),
    num('insideDiameterMm', { optional: true }),
    num('lengthM'),
    num('densityKgM3'),
    text('densitySource'),
    num('quantity'),
  ],
  // A missing density source becomes empty text and is refused as such.
  run: ({ densitySource = '' }, read) => calculatePipe({ ...readAll(NUMBERS, read), densitySource }),
}
