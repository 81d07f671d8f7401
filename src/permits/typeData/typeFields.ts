import { LAW } from '@/limits/governedParameters'
import type { PermitDetails } from '../permitRecords'
import type { PermitType } from '@/work/permitTypes'

export interface PermitDetailField {
  key: string
  kind: 'text' | 'number' | 'select'
  options?: readonly string[]
  /** Whether the field says how to find its value. */
  hint?: boolean
}

const text = (...keys: string[]): PermitDetailField[] => keys.map((key) => ({ key, kind: 'text' }))
const number = (...keys: string[]): PermitDetailField[] => keys.map((key) => ({ key, kind: 'number' }))
const select = (key: string, ...options: string[]): PermitDetailField => ({ key, kind: 'select', options })

/** What every permit says, whatever its type. */
export const COMMON_PERMIT_FIELDS = text('department', 'workSupervisorName', 'assemblyPoint', 'toolsUsed')

const FALL_CLEARANCE_KEYS = ['freeFallM', 'decelerationM', 'dRingToFeetM', 'clearanceM']

/** Without these, the backend lets no permit of their type be sent. */
export const NEEDED_FIELDS = [
  ...FALL_CLEARANCE_KEYS,
  'actualHeightM',
  'canIsolate',
  'unsafeLive',
  'method',
  'depthM',
  'craneType',
  'craneCapacityTonnes',
  'loadWeightTonnes',
  'radiusM',
]

/** Each asks for a depth or "none": a dash on paper would be that answer. */
export const BURIED_LINES = ['electricCables', 'telecomCables', 'fireLines', 'productionLines']

/** What the paper form of each type asks besides its questions. */
export const PERMIT_TYPE_FIELDS: Partial<Record<PermitType, PermitDetailField[]>> = {
  HOT_WORK: [
    select('workKind', 'CUTTING', 'WELDING', 'GRINDING', 'OTHER'),
    ...text('hotWorkPerformer', 'fireWatchName', 'weldingChecklistNo', 'cylindersChecklistNo'),
    ...text('grinderChecklistNo'),
    ...number('fireWatchHoursAfter'),
  ],
  CHEMICALS: text('chemicalName', 'spillEquipment', 'emergencyArrangements'),
  PRESSURE_SYSTEMS: [...text('pressurisedMedium'), ...number('pressureBar', 'temperatureC')],
  LONE_WORK: [...text('supervisorName'), ...number('checkInIntervalMinutes')],
  WORK_AT_HEIGHT: [
    select(
      'accessMeans',
      'FIXED_LADDER',
      'MOBILE_LADDER',
      'SCAFFOLD',
      'SCISSOR_LIFT',
      'BOOM_LIFT',
      'MAN_BASKET',
      'OTHER',
    ),
    ...text('equipmentChecklistNo', 'greenCardNo'),
    select('anchorPoint', 'APPROVED', 'NOT_APPROVED', 'OTHER'),
    ...text('anchorDescription'),
    ...number(...FALL_CLEARANCE_KEYS, 'actualHeightM').map((field) => ({ ...field, hint: true })),
    ...text('rescueContactName', 'rescueContactPhone', 'rescueEquipment'),
  ],
  ELECTRICAL: [
    select('voltage', '24V_DC', '220V_AC', '380V_AC', 'OTHER'),
    select('canIsolate', 'YES', 'NO'),
    select('unsafeLive', 'YES', 'NO'),
    ...text('firstAiderName'),
  ],
  CONFINED_SPACE: text('standbyName', 'communicationMeans', 'workSteps', 'emergencyPlan'),
  LIFTING: [
    ...text('craneType'),
    ...number('craneCapacityTonnes', 'loadWeightTonnes', 'radiusM', 'boomLengthM', 'boomAngleDeg'),
    ...text('operatorName', 'operatorLicence', 'slings', 'shackles'),
    ...number('workersCount'),
    ...text('soilCondition', 'overheadServices', 'trenchServices'),
  ],
  EXCAVATION: [
    select('method', 'MANUAL', 'MECHANICAL'),
    ...number('lengthM', 'widthM', 'depthM'),
    select('soilType', 'ROCK', 'SAND', 'CLAY'),
    select('sidesProfile', 'VERTICAL_SUPPORTED', 'SLOPE_34', 'SLOPE_45'),
    ...text(...BURIED_LINES, 'approvingDepartments'),
  ],
  ISOLATION: [
    ...text('equipment', 'purpose', 'energySources'),
    select('isolationMethod', 'VALVE', 'CONTROL', 'POSITIVE'),
    ...text('authorisedNames'),
  ],
}

export const permitFieldsFor = (type: PermitType) => [
  ...COMMON_PERMIT_FIELDS,
  ...(PERMIT_TYPE_FIELDS[type] ?? []),
]

const toNumber = (typed = '') => (typed.trim() === '' ? NaN : Number(typed))

/** Two decimals are shown, and what is shown is compared. */
const rounded = (value: number) => Math.round((value + Number.EPSILON) * 100) / 100

/** The most that is allowed, to the centimetre. */
export const onStrictSide = (most: number) => Math.floor(Number((most * 100).toFixed(6))) / 100

/**
 * How far below the work the next obstruction has to be, for somebody who falls not to reach it, and whether it is. Null
 * until all four distances are known.
 */
export function fallClearance(details: PermitDetails) {
  const needed = FALL_CLEARANCE_KEYS.reduce((sum, key) => sum + toNumber(details[key]), 0)
  if (!Number.isFinite(needed)) return null
  return { needed: rounded(needed), isEnough: rounded(toNumber(details.actualHeightM)) >= rounded(needed) }
}

/** Sides of sand need more than a slope of 45° from the depth on at which people have to be protected from them. */
export const sandSlides = ({ soilType, sidesProfile, depthM }: PermitDetails) =>
  soilType === 'SAND' && sidesProfile === 'SLOPE_45' && Number(depthM) >= LAW.protectiveSystemDepthM

/** Live work is not justified when the power can be cut, or when nobody could do it safely. */
export const stopsLiveWork = ({ canIsolate, unsafeLive }: PermitDetails) =>
  canIsolate === 'YES' || unsafeLive === 'YES'
