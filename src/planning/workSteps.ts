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

/**
 * The steps as a colleague has saved them, with what was changed here in those that they left alone, and with what was
 * added here.
 */
export function mergeSteps(was: readonly WorkStep[], mine: readonly WorkStep[], theirs: readonly WorkStep[]) {
  const known = theirs.flatMap((step) => {
    const before = sameIn(was, step)
    return before && isSame(before, step) ? (sameIn(mine, step) ?? []) : step
  })
  return inOrder([...known, ...mine.filter((step) => !step.id && !isEmptyStep(step))])
}
