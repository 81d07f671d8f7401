import { mergeEdits, mergeLists } from '@/core/mergeEdits'
import type { WorkStep } from './methodStatementRecords'

export const newWorkStep = (sequenceNo: number): WorkStep => ({
  sequenceNo,
  description: '',
  activityKeys: [],
  contextFactors: [],
  equipment: '',
  location: '',
  notes: '',
})

const TEXTS = ['description', 'equipment', 'location', 'notes'] as const

/** Nothing was entered. One that says anything is kept, so that its missing description is asked for. */
export const isEmptyStep = (step: WorkStep) =>
  TEXTS.every((text) => !step[text]?.trim()) &&
  step.activityKeys.length === 0 &&
  step.contextFactors.length === 0

export const inOrder = (steps: readonly WorkStep[]) =>
  steps.map((step, place) => ({ ...step, sequenceNo: place + 1 }))

/** The steps with one of them put in another's place. */
export const moved = (steps: readonly WorkStep[], from: number, to: number) =>
  inOrder(steps.toSpliced(from, 1).toSpliced(to, 0, steps[from]!))

const isSame = (one: WorkStep, other: WorkStep) =>
  JSON.stringify({ ...one, sequenceNo: 0 }) === JSON.stringify({ ...other, sequenceNo: 0 })

const sameIn = (steps: readonly WorkStep[], { id }: WorkStep) => steps.find((step) => step.id === id)

const LISTS = { activityKeys: mergeLists, contextFactors: mergeLists }

/**
 * The steps as a colleague has saved them, with what was changed here in each, and with what was added here. Where both
 * have changed the same, the colleague's stands, or what was written here if that `isLater`.
 */
export function mergeSteps(
  was: readonly WorkStep[],
  mine: readonly WorkStep[],
  theirs: readonly WorkStep[],
  isLater = false,
) {
  const known = theirs.flatMap((step) => {
    const before = sameIn(was, step)
    const here = sameIn(mine, step)
    if (!before) return step
    if (!here) return isSame(before, step) ? [] : step
    return isLater ? mergeEdits(before, here, step, LISTS) : mergeEdits(before, step, here, LISTS)
  })
  return inOrder([...known, ...mine.filter((step) => !step.id && !isEmptyStep(step))])
}
