import i18next from 'i18next'
import { codeText } from '@/core/codeText'
import { fromHorizontal } from './fromHorizontal'
import type { SlingInputs } from './slingTension'

const DOUBTED_ABOVE: Partial<Record<string, number>> = { legsCarrying: 3, reviewAboveUtilization: 1 }

/** What to say beside a number that a calculator takes, and that is hardly meant so. */
export const doubtAbout = (field: string, value: string | number | null | undefined) =>
  Number(value) > (DOUBTED_ABOVE[field] ?? Infinity) ? codeText('engineering', 'doubt', field) : undefined

/** What a sling's tension does not tell, and the task of the same lift would: that a leg may hang slack, or is too flat. */
export function doubtsAboutSling(inputs: Partial<SlingInputs> | null, minAngleDeg: number) {
  if (!inputs) return []
  const { distribution, legsCarrying, angleConvention } = inputs
  const isEqual = distribution === 'EQUAL'
  const angles = (isEqual ? [inputs.angleDeg] : [inputs.angle1Deg, inputs.angle2Deg]).flatMap((angle) =>
    angle?.value == null ? [] : fromHorizontal(angle.value, angleConvention),
  )
  return [
    isEqual && doubtAbout('legsCarrying', legsCarrying?.value),
    Math.min(...angles) < minAngleDeg && i18next.t('engineering:doubt.tooFlat', { limit: minAngleDeg }),
  ].filter((doubt) => typeof doubt === 'string')
}
