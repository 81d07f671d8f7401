/*
 * The shapes of man-hours as the list, the form and the reading share them; the form writes
 * ManHoursFields, the part of a record that a person types.
 */
import type { WrittenRecord } from '@/core/useAskOfWriter'

export const WORKFORCES = ['EMPLOYEE', 'CONTRACTOR'] as const
export type Workforce = (typeof WORKFORCES)[number]

export interface ManHoursRecord extends Pick<WrittenRecord, 'seen'> {
  id: string
  projectId: string | null
  siteId: string | null
  /** The day, or the first one of a period. */
  workDate: string
  /**
   * The last day, itself included; null for a single day, which HoursDoubts then takes as ending
   * on workDate.
   */
  periodEnd: string | null
  workforce: Workforce
  contractorName: string | null
  headcount: number | null
  /**
   * Of the whole crew over the whole period, not for each person.
   */
  hours: number
  source: 'MANUAL' | 'NORVA_TIME'
  timeSiteName: string | null
  status: 'PENDING_REVIEW' | 'ACCEPTED' | 'REJECTED'
  note: string | null
  createdAt: string
}

export type ManHoursFields = Pick<
  ManHoursRecord,
  'projectId' | 'workDate' | 'periodEnd' | 'workforce' | 'contractorName' | 'headcount' | 'hours' | 'note'
>

/** What a reading of NORVA Time brought. */
export interface ManHoursImportSummary {
  employeesFetched: number
  workersFetched: number
  created: number
  updated: number
}
