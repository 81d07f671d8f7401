/** What may be planned, in the order that every list of activities keeps. */
export const ACTIVITY_KEYS = [
  'EXCAVATION',
  'MANUAL_HANDLING',
  'LIFTING',
  'WORKING_AT_HEIGHT',
  'HOT_WORK',
  'ISOLATION',
  'CHEMICALS',
  'CONFINED_SPACES',
  'SCAFFOLDING',
  'ELECTRICAL',
  'CONCRETE_MASONRY',
  'STEEL_ERECTION',
  'DEMOLITION',
  'LADDERS_STAIRWAYS',
  'VEHICLES',
  'POWER_LINES_UTILITIES',
  'GAS_CYLINDERS',
  'HAND_POWER_TOOLS',
  'NOISE',
  'FLAMMABLE_LIQUIDS',
  'SILICA_DUST',
] as const

export type SafetyActivityKey = (typeof ACTIVITY_KEYS)[number]

/** Where the form that plans this activity stands. */
export const newTaskPath = (activity: SafetyActivityKey) =>
  `/tasks/new/${activity.toLowerCase().replaceAll('_', '-')}`
