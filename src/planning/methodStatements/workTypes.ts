import type { SafetyActivityKey } from '@/work/activities'
import type { WorkStep } from '../methodStatementRecords'

/** What a client's form asks for, in its order. */
export const METHOD_STATEMENT_WORK_TYPES = [
  'COLD',
  'HOT',
  'HEIGHT',
  'CHEMICALS',
  'ISOLATION',
  'CONFINED_SPACE',
  'LIFTING',
  'EXCAVATION',
  'LIVE_ELECTRICAL',
  'PRESSURE_SYSTEMS',
  'LONE_WORKING',
  'GENERAL',
] as const

export type WorkType = (typeof METHOD_STATEMENT_WORK_TYPES)[number]

const WORK_TYPES_BY_ACTIVITY: Partial<Record<SafetyActivityKey, WorkType[]>> = {
  HOT_WORK: ['HOT'],
  WORKING_AT_HEIGHT: ['HEIGHT'],
  SCAFFOLDING: ['HEIGHT'],
  LADDERS_STAIRWAYS: ['HEIGHT'],
  STEEL_ERECTION: ['HEIGHT', 'LIFTING'],
  CHEMICALS: ['CHEMICALS'],
  FLAMMABLE_LIQUIDS: ['CHEMICALS'],
  ISOLATION: ['ISOLATION'],
  CONFINED_SPACES: ['CONFINED_SPACE'],
  LIFTING: ['LIFTING'],
  EXCAVATION: ['EXCAVATION'],
  ELECTRICAL: ['LIVE_ELECTRICAL'],
  POWER_LINES_UTILITIES: ['LIVE_ELECTRICAL'],
  GAS_CYLINDERS: ['PRESSURE_SYSTEMS'],
}

/** These work types, each once, in the form's order. */
export const inFormOrder = (types: readonly WorkType[]) =>
  METHOD_STATEMENT_WORK_TYPES.filter((type) => types.includes(type))

/** The work types that the activities of the steps imply. */
export const suggestWorkTypes = (steps: readonly Pick<WorkStep, 'activityKeys'>[]) =>
  inFormOrder(
    steps.flatMap(({ activityKeys }) => activityKeys.flatMap((key) => WORK_TYPES_BY_ACTIVITY[key] ?? [])),
  )

/** Those of them that nobody has chosen yet. */
export const missingWorkTypes = (
  steps: readonly Pick<WorkStep, 'activityKeys'>[],
  chosen: readonly WorkType[],
) => suggestWorkTypes(steps).filter((type) => !chosen.includes(type))
