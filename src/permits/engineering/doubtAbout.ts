import i18next from 'i18next'
import { codeText } from '@/core/codeText'
import { fromHorizontal } from './fromHorizontal'
import type { SlingInputs } from './slingTension'

/** Permits ask for tonnes. Hardly anybody lifts less than this with slings. */
const LEAST_LOAD_KG = 100

const DOUBTED_ABOVE: Partial<Record<string, number>> = { legsCarrying: 3, reviewAboveUtilization: 1 }

/** What to say beside a number that a calculator takes, and that is hardly meant so. */
export const doubtAbout = (field: string, value: string | number | null | undefined) =>
  Number(value) > (DOUBTED_ABOVE[field] ?? Infinity) ? codeText('engineering', 'doubt', field) : undefined

/** How flat the flattest leg hangs, in degrees from the horizontal; `Infinity` where nobody said so. */
export function flattestLeg(inputs: Partial<SlingInputs> | null) {
  const { distribution, angleConvention, angleDeg, angle1Deg, angle2Deg } = inputs ?? {}
  const angles = distribution === 'EQUAL' ? [angleDeg] : [angle1Deg, angle2Deg]
  return Math.min(
    ...angles.flatMap((angle) => (angle?.value == null ? [] : fromHorizontal(angle.value, angleConvention))),
  )
}

/** What a sling's tension does not tell, and the task of the same lift would: a leg may hang slack or too flat, or carry tonnes. */
export function doubtsAboutSling(inputs: Partial<SlingInputs> | null, minAngleDeg: number) {
  if (!inputs) return []
  const load = inputs.loadMassKg?.value ?? LEAST_LOAD_KG
  return [
    inputs.distribution === 'EQUAL' && doubtAbout('legsCarrying', inputs.legsCarrying?.value),
    flattestLeg(inputs) < minAngleDeg && i18next.t('engineering:doubt.tooFlat', { limit: minAngleDeg }),
    load < LEAST_LOAD_KG && i18next.t('engineering:doubt.notTonnes', { load }),
  ].filter((doubt) => typeof doubt === 'string')
}
