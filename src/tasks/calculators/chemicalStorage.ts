/** In the order in which the form offers them. */
export const STORAGE_HAZARD_CLASSES = [
  'ACIDS',
  'BASES',
  'FLAMMABLES',
  'OXIDIZERS',
  'WATER_REACTIVES',
  'AIR_REACTIVES',
  'EXTREMELY_TOXIC',
] as const

/**
 * Taken from the list, so a class added there joins the type at once. Its incompatible pairs must
 * still be entered by hand, or it counts as compatible with the other classes.
 */
export type StorageHazardClass = (typeof STORAGE_HAZARD_CLASSES)[number]

/** Each pair stands here once and holds either way round. */
const INCOMPATIBLE_STORAGE_PAIRS: [StorageHazardClass, StorageHazardClass][] = [
  ['ACIDS', 'BASES'],
  ['ACIDS', 'OXIDIZERS'],
  ['ACIDS', 'EXTREMELY_TOXIC'],
  ['ACIDS', 'WATER_REACTIVES'],
  ['ACIDS', 'AIR_REACTIVES'],
  ['BASES', 'OXIDIZERS'],
  ['BASES', 'EXTREMELY_TOXIC'],
  ['BASES', 'WATER_REACTIVES'],
  ['BASES', 'AIR_REACTIVES'],
  ['OXIDIZERS', 'FLAMMABLES'],
  ['OXIDIZERS', 'EXTREMELY_TOXIC'],
  ['OXIDIZERS', 'WATER_REACTIVES'],
  ['OXIDIZERS', 'AIR_REACTIVES'],
  ['FLAMMABLES', 'AIR_REACTIVES'],
  ['WATER_REACTIVES', 'EXTREMELY_TOXIC'],
]

/**
 * Looks for one pair that holds both classes, in either order. Equal classes would match any pair
 * that names them, as ACIDS with ACIDS would match ACIDS and BASES, so they must be dealt with
 * before this is called.
 */
const mustBeSegregated = (a: StorageHazardClass, b: StorageHazardClass) =>
  INCOMPATIBLE_STORAGE_PAIRS.some((pair) => pair.includes(a) && pair.includes(b))

/** Whether two classes may stand in one store. The data sheets of the chemicals themselves decide in the end. */
export function storageCompatibility({
  storageHazardClassA: a,
  storageHazardClassB: b,
}: {
  storageHazardClassA: StorageHazardClass
  storageHazardClassB: StorageHazardClass
}) {
  // This has to come first: an unknown name stands in no pair and would end up as compatible, and
  // two equal unknown names would pass as the same class.
  if (![a, b].every((hazardClass) => STORAGE_HAZARD_CLASSES.includes(hazardClass))) {
    throw new Error('Both hazard classes must be one of the recognized storage segregation classes.')
  }
  if (a === b) {
    return {
      compatible: true,
      reason:
        "Same hazard class - no segregation rule applies (still confirm against each chemical's own SDS).",
    }
  }
  if (mustBeSegregated(a, b)) {
    return {
      compatible: false,
      reason: `${a} and ${b} must be segregated/stored separately per the real published segregation table this calculator implements.`,
    }
  }
  // What is left are pairs that the list does not name, such as ACIDS and FLAMMABLES. The reason
  // names the classes in the order in which the caller gave them.
  return {
    compatible: true,
    reason: `${a} and ${b} are not on this product's known-incompatible list, but this is a hazard-class-level check only - always confirm against each chemical's own SDS before co-storing.`,
  }
}
