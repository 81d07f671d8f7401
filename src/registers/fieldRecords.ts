/*
 * Sets out the codes and record shapes for protective equipment, the safety committee, shift
 * inspections and medical examinations. `hseRegistersService` reads and writes records in these
 * shapes. The two modules refer to each other by type imports only, which vanish at run time, so
 * they form no loading cycle.
 */
import type { OBSERVATION_CATEGORIES } from './hseRegistersService'

export const PPE_ITEMS = [
  'HELMET',
  'SAFETY_SHOES',
  'GLOVES',
  'SAFETY_GLASSES',
  'HIGH_VIS_VEST',
  'HARNESS',
  'EAR_PROTECTION',
  'RESPIRATOR',
  'FACE_SHIELD',
  'COVERALL',
  'OTHER',
] as const
export type PpeItem = (typeof PPE_ITEMS)[number]

export interface PpeIssue {
  id: string
  workerName: string
  workerCode: string | null
  item: PpeItem
  /** What another item is called. */
  itemName: string | null
  quantity: number
  size: string | null
  issuedAt: string
  replacementDue: string | null
  /** None while the worker has it. */
  returnedAt: string | null
  signaturePath: string | null
}

/**
 * A line as it is sent, not as it is read back: `item` may be any string, and `itemName` and
 * `size` are texts that cannot be null, unlike in `PpeIssue`. `issuePpe` passes the lines on
 * unchanged, so renaming a field here changes the request.
 */
export interface PpeIssueLine {
  item: string
  itemName: string
  quantity: number
  size: string
  replacementDue: string | null
  issuedAt: string
}

export const COMMITTEE_ROLES = [
  'CHAIR',
  'SECRETARY',
  'MEMBER',
  'SAFETY_OFFICER',
  'WORKER_REPRESENTATIVE',
] as const

export interface CommitteeMember {
  id: string
  personName: string
  committeeRole: (typeof COMMITTEE_ROLES)[number]
  qualification: string | null
  appointedAt: string | null
  /**
   * Separate from `hasLeft`: the type lets a member be active although their account is
   * deactivated.
   */
  active: boolean
  /** Their account is deactivated. */
  hasLeft: boolean
}

export interface CommitteeMeeting {
  id: string
  heldAt: string
  attendees: string[]
  agenda: string | null
  minutes: string
  decisions: string | null
  nextMeetingAt: string | null
}

export interface CommitteeRegister {
  members: CommitteeMember[]
  /** The newest first. */
  meetings: CommitteeMeeting[]
}

export const SHIFTS = ['MORNING', 'EVENING', 'NIGHT'] as const
export type Shift = (typeof SHIFTS)[number]

export const SHIFT_ANSWERS = ['OK', 'NOT_OK', 'NA'] as const
export type ShiftAnswer = (typeof SHIFT_ANSWERS)[number]

/** What is looked at in each shift, with the area under which a fault is followed up. */
export const SHIFT_CHECKLIST_ITEMS = {
  HOUSEKEEPING: 'HOUSEKEEPING',
  ACCESS_EGRESS: 'HOUSEKEEPING',
  PPE_COMPLIANCE: 'PPE',
  BARRIERS_SIGNAGE: 'OTHER',
  WORK_AT_HEIGHT: 'WORK_AT_HEIGHT',
  SCAFFOLD_TAGS: 'SCAFFOLDING',
  EXCAVATIONS: 'EXCAVATION',
  LIFTING_OPERATIONS: 'LIFTING',
  ELECTRICAL: 'ELECTRICAL',
  FIRE_EXTINGUISHERS: 'FIRE',
  FIRST_AID: 'OTHER',
  VEHICLES_TRAFFIC: 'TRAFFIC',
  CHEMICAL_STORAGE: 'CHEMICALS',
  WELFARE: 'OTHER',
} as const satisfies Record<string, (typeof OBSERVATION_CATEGORIES)[number]>
/**
 * `satisfies` refuses an area that is no observation category, yet keeps the literal keys;
 * annotating the table as a `Record<string, …>` would turn this type into `string`. An area does
 * not lead back to one item: `OTHER` stands for barriers, first aid and welfare alike.
 */
export type ShiftItemKey = keyof typeof SHIFT_CHECKLIST_ITEMS

export interface ShiftInspectionItem {
  /**
   * A plain string and not a `ShiftItemKey`, so the type does not promise that the key is found in
   * the checklist above.
   */
  key: string
  /** As the inspector read it. */
  label: string
  category: string
  status: ShiftAnswer
  note: string
}

export interface ShiftInspection {
  id: string
  shiftDate: string
  shift: Shift
  inspectorName: string
  projectName: string | null
  siteName: string | null
  location: string | null
  notes: string | null
  /** OK when nothing was wrong. */
  result: string
  issues: number
  items: ShiftInspectionItem[]
  /**
   * Be ready for null: `recordShift` can send an inspection without a path, with `useMySignature`
   * set instead.
   */
  signaturePath: string | null
  recordedByName: string
  recordedAt: string
}

export const MEDICAL_EXAM_TYPES = [
  'PRE_EMPLOYMENT',
  'PERIODIC',
  'RETURN_TO_WORK',
  'END_OF_SERVICE',
  'SPECIAL',
] as const
export const FITNESS_RESULTS = ['FIT', 'FIT_WITH_RESTRICTIONS', 'UNFIT'] as const

export interface MedicalExam {
  id: string
  workerId: string
  workerName: string
  workerCode: string | null
  workerStatus: string
  examType: (typeof MEDICAL_EXAM_TYPES)[number]
  examDate: string
  result: (typeof FITNESS_RESULTS)[number]
  /**
   * Not tied by the type to `FIT_WITH_RESTRICTIONS`, so null has to be handled even with that
   * result.
   */
  restrictions: string | null
  nextDueAt: string | null
  physician: string | null
  facility: string | null
  notes: string | null
  recordedByName: string
  recordedAt: string
}
