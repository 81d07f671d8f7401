/*
 * Works out volume, mass and, on request, weight of a number of equal solids. The shape decides
 * everything: its list of dimensions says which inputs are checked and which form fields are
 * shown, and its formula turns them into a volume. Density then gives the mass of one item and the
 * quantity the total. Input that fails a check comes back as a refusal with no result.
 */
import { num, readAll, select, text, type Calculator } from './calculator'
import {
  checkedOptions,
  type EngineeringResult,
  isBlank,
  makeEngineeringResult,
  numbersOf,
  roundTo,
} from './record'
import { checkStatedInputs, type StatedValue } from './statedValues'

/** What each shape is measured by, in metres. */
export const SHAPE_DIMENSIONS = {
  SOLID_CYLINDER: ['diameter', 'length'],
  HOLLOW_CYLINDER: ['outerDiameter', 'innerDiameter', 'length'],
  RECT_BLOCK: ['length', 'width', 'thickness'],
  PLATE: ['length', 'width', 'thickness'],
  SPHERE: ['diameter'],
  HEMISPHERE: ['diameter'],
  CONE: ['diameter', 'height'],
  TRUNCATED_CONE: ['diameter1', 'diameter2', 'height'],
} as const

export type Shape = keyof typeof SHAPE_DIMENSIONS

/**
 * Takes sizes by name. The names must be those listed for the shape in `SHAPE_DIMENSIONS`, since a
 * missing one would make the volume NaN.
 */
type Volume = (size: Record<string, number>) => number

const block: Volume = ({ length, width, thickness }) => length! * width! * thickness!

/**
 * Typed by `Shape`, so a shape added to the dimensions does not compile until it has a formula
 * here. The formulas take diameters, not radii, which is where the 4, 6 and 12 come from.
 */
const VOLUMES: Record<Shape, Volume> = {
  SOLID_CYLINDER: ({ diameter, length }) => (Math.PI / 4) * diameter! ** 2 * length!,
  HOLLOW_CYLINDER: ({ outerDiameter, innerDiameter, length }) =>
    (Math.PI / 4) * (outerDiameter! ** 2 - innerDiameter! ** 2) * length!,
  RECT_BLOCK: block,
  PLATE: block,
  SPHERE: ({ diameter }) => (Math.PI / 6) * diameter! ** 3,
  // Half of the sphere.
  HEMISPHERE: ({ diameter }) => (Math.PI / 12) * diameter! ** 3,
  // A third of the cylinder of the same diameter and height.
  CONE: ({ diameter, height }) => (Math.PI / 12) * diameter! ** 2 * height!,
  // With equal diameters the bracket is 3d², which gives the cylinder's π/4 × d² × height.
  TRUNCATED_CONE: ({ diameter1, diameter2, height }) =>
    (Math.PI * height! * (diameter1! ** 2 + diameter1! * diameter2! + diameter2! ** 2)) / 12,
}

/** In cubic metres. */
export const shapeVolume = (shape: Shape, dims: Record<string, number>) => VOLUMES[shape](dims)

/** Standard gravity, in m/s². */
const G = 9.80665

/** Volume, mass and weight of solids of one shape. */
export function calculateMaterialWeight(
  shape: Shape,
  dims: Record<string, StatedValue>,
  density: StatedValue,
  densitySource: string,
  quantity: StatedValue,
  includeWeight = false,
): EngineeringResult {
  const inputs = { shape, dims, density, densitySource, quantity }
  const refuse = (status: EngineeringResult['status'], warning: string) =>
    makeEngineeringResult('material-weight', inputs, { status, warnings: [warning] })

  // Only the dimensions of this shape are checked and used; others in `dims` are merely kept with
  // the inputs.
  const names = SHAPE_DIMENSIONS[shape]
  const checked = checkStatedInputs({ ...dims, density, quantity }, [...names, 'density', 'quantity'])
  if (checked.status) return refuse(checked.status, checked.warnings[0]!)
  if (isBlank(densitySource)) return refuse('SOURCE_REQUIRED', 'state where the density comes from')

  const size = numbersOf(Object.fromEntries(names.map((name) => [name, dims[name]!])))
  const { kgPerM3, count } = numbersOf({ kgPerM3: density, count: quantity })
  // Zero is refused as well as negative values, and so is a part of an item, such as a quantity of
  // 2.5.
  if ([...Object.values(size), kgPerM3, count].some((value) => value <= 0) || !Number.isInteger(count)) {
    return refuse('INVALID_INPUT', 'dimensions, density and quantity must be positive')
  }
  // Equal diameters would leave no material, and a larger inner one a negative volume.
  if (shape === 'HOLLOW_CYLINDER' && size.innerDiameter! >= size.outerDiameter!) {
    return refuse('INVALID_INPUT', 'inner diameter must be smaller than outer diameter')
  }

  // For one item. A plate of 2 × 1 × 0.01 m has 0.02 m³, at 7850 kg/m³ 157 kg; three of them 471
  // kg or 4.6189 kN. Totals are taken from the unrounded mass, so rounding is not multiplied by
  // the quantity.
  const volume = shapeVolume(shape, size)
  const mass = volume * kgPerM3
  return makeEngineeringResult('material-weight', inputs, {
    ...checkedOptions(checked, ['homogeneous solid of the stated shape, nominal dimensions']),
    normalizedInputs: { ...size, densityKgM3: kgPerM3, quantity: count },
    formulaReferences: [
      `Volume (${shape.toLowerCase().replace('_', ' ')})`,
      'Mass = volume × density',
      ...(includeWeight ? ['Weight = mass × g (g = 9.80665 m/s²)'] : []),
    ],
    unit: 'kg',
    sourceReferences: [densitySource],
    result: {
      volumePerItemM3: roundTo(volume, 9),
      densityKgM3: kgPerM3,
      massPerItemKg: roundTo(mass, 4),
      totalMassKg: roundTo(mass * count, 4),
      ...(shape === 'PLATE' && { massPerAreaKgM2: roundTo(size.thickness! * kgPerM3, 4) }),
      ...(includeWeight && { totalWeightKN: roundTo((mass * count * G) / 1000, 4) }),
    },
  })
}

/**
 * Every name used in `SHAPE_DIMENSIONS`, once, in the order of the form. A new dimension must be
 * entered here too, or it gets no field.
 */
const DIMENSIONS = [
  'diameter',
  'length',
  'outerDiameter',
  'innerDiameter',
  'width',
  'thickness',
  'height',
  'diameter1',
  'diameter2',
]

const PRESET = 'PLATE'

/**
 * An empty shape counts as the preset, the same as in `run`, so the fields shown are the ones
 * read.
 */
const measuredBy = ({ shape }: { shape?: string }): readonly string[] =>
  SHAPE_DIMENSIONS[(shape || PRESET) as Shape]

export const MATERIAL_WEIGHT: Calculator<EngineeringResult> = {
  group: 'PIPE',
  fields: [
    select('shape', Object.keys(SHAPE_DIMENSIONS), { preset: PRESET }),
    ...DIMENSIONS.map((name) => num(name, { show: (raw) => measuredBy(raw).includes(name) })),
    num('densityKgM3'),
    text('densitySource'),
    num('quantity'),
  ],
  // Reads just the dimensions of the chosen shape, so a value left in a hidden field has no
  // effect. The weight is asked for here, while the function leaves it out by default.
  run: (raw, read) =>
    calculateMaterialWeight(
      (raw.shape || PRESET) as Shape,
      readAll(measuredBy(raw), read),
      read('densityKgM3'),
      raw.densitySource ?? '',
      read('quantity'),
      true,
    ),
}
