import type { PermitGasTest } from '../permitRecords'

const POISONS = [
  ['H₂S', 'h2sPpm', 'h2s'],
  ['CO', 'coPpm', 'co'],
] as const

/** Gases that were too high when they were last measured, and that the newest test has left out. */
export const gasesToMeasure = (newestFirst: PermitGasTest[]) =>
  POISONS.flatMap(([gas, reading, limit]) => {
    const last = newestFirst.find((test) => test[reading] !== null)
    const ppm = last?.[reading] ?? 0
    return last !== newestFirst[0] && ppm > (last?.limits[limit]?.value ?? Infinity) ? [{ gas, ppm }] : []
  })
