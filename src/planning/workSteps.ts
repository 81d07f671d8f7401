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

export const toggled = <Key extends string>(keys: readonly Key[], key: Key) =>
  keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key]
