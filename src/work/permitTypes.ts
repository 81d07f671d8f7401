/** What permits to work are issued for, in the order in which lists offer them. */
export const PERMIT_TYPES = [
  'GENERAL',
  'HOT_WORK',
  'WORK_AT_HEIGHT',
  'CONFINED_SPACE',
  'EXCAVATION',
  'LIFTING',
  'ISOLATION',
  'ELECTRICAL',
  'CHEMICALS',
  'PRESSURE_SYSTEMS',
  'LONE_WORK',
] as const

export type PermitType = (typeof PERMIT_TYPES)[number]
