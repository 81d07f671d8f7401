/*
 * Compares the verdict for each ordered pair of the seven hazard classes with a hand-written
 * table, reason texts included, then tries a name outside the list. Rows and columns of the table
 * follow the order of STORAGE_HAZARD_CLASSES, so reordering or extending that list means rewriting
 * the table too.
 */
import { expect, test } from 'vitest'
import { storageCompatibility, STORAGE_HAZARD_CLASSES, type StorageHazardClass } from './chemicalStorage'

/**
 * Rows stand for the first class and columns for the second, so the table must mirror itself
 * across its diagonal of "same".
 */
const MATRIX = `
  same  apart  store apart apart apart apart
  apart same   store apart apart apart apart
  store store  same  apart store apart store
  apart apart  apart same  apart apart apart
  apart apart  store apart same  store apart
  apart apart  apart apart store same  store
  apart apart  store apart apart store same`

const SAME =
  "Same hazard class - no segregation rule applies (still confirm against each chemical's own SDS)."
const APART =
  'must be segregated/stored separately per the real published segregation table this calculator implements.'
const STORE =
  "are not on this product's known-incompatible list, but this is a hazard-class-level check only - always confirm against each chemical's own SDS before co-storing."

test('every two classes are told apart, whichever stands first', () => {
  // Without the trim, the leading line break would give an empty first word and shift each verdict
  // by one place.
  const expected = MATRIX.trim().split(/\s+/)
  // The first class varies slowest, as the rows do: index 9 is row 1, column 2, counted from 0, so
  // BASES with FLAMMABLES, "store".
  const pairs = STORAGE_HAZARD_CLASSES.flatMap((a) => STORAGE_HAZARD_CLASSES.map((b) => [a, b] as const))
  for (const [index, [storageHazardClassA, storageHazardClassB]] of pairs.entries()) {
    const names = `${storageHazardClassA} and ${storageHazardClassB}`
    const result = storageCompatibility({ storageHazardClassA, storageHazardClassB })
    expect(result, names).toEqual(
      {
        same: { compatible: true, reason: SAME },
        apart: { compatible: false, reason: `${names} ${APART}` },
        store: { compatible: true, reason: `${names} ${STORE}` },
      }[expected[index]!],
    )
  }
})

test('a class that nobody knows is refused', () => {
  const storageHazardClassB = 'EXPLOSIVES' as StorageHazardClass
  expect(() => storageCompatibility({ storageHazardClassA: 'ACIDS', storageHazardClassB })).toThrow(
    'Both hazard classes must be one of the recognized storage segregation classes.',
  )
})
