export type StatusTone = 'success' | 'warning' | 'danger' | 'info' | 'neutral'

const KEYS_BY_TONE: Record<StatusTone, string> = {
  success: `active approved ACTIVE VALID clockedIn READY COMPLETED APPROVED FULFILLED AVAILABLE UP_TO_DATE CURRENT
    RETURNED SETTLED HEALTHY HANDED_OVER ACCEPTED LOW RESOLVED VERIFIED_CLOSED IN_SERVICE INSP_OK CAL_VALID CALRES_PASS
    PASS VERIFIED`,
  warning: `pending suspended SUSPENDED EXPIRING_SOON onBreak NOT_READY PENDING IN_TRANSFER UNDER_MAINTENANCE DUE_SOON
    DUE_FOR_RETURN SUBMITTED PARTIALLY_SETTLED ATTENTION_REQUIRED SUBSTANTIALLY_COMPLETE PUNCH_LIST_OPEN
    REVISION_REQUIRED MEDIUM SERIOUS REPORTED CORRECTIVE_ACTION_ASSIGNED INSPECTION_DUE INSP_NOT_INSPECTED INSP_DUE_SOON
    CAL_DUE_SOON OPEN`,
  danger: `blocked MISSING deactivated revoked REVOKED expired EXPIRED BLACKLISTED BLOCKED REJECTED DAMAGED LOST OVERDUE
    CANCELLED OBSOLETE AT_RISK HIGH CRITICAL OUT_OF_SERVICE INSPECTION_OVERDUE FAILED CERTIFICATE_EXPIRED
    CALIBRATION_EXPIRED CALIBRATION_FAILED INSP_FAILED INSP_OVERDUE INSP_DUE_TODAY CAL_NOT_CALIBRATED CAL_FAILED
    CAL_OUT_OF_TOLERANCE CAL_EXPIRED CAL_DUE_TODAY CALRES_OUT_OF_TOLERANCE CALRES_FAILED FAIL INEFFECTIVE`,
  info: `invited CONSUMED DEPLOYED IN_PROGRESS ACTIVE_RENTAL ISSUED UPCOMING UNDER_WARRANTY AI_SUGGESTED AI_ANALYZED
    UNDER_REVIEW MODERATE UNDER_INVESTIGATION DONE`,
  neutral: `notClockedIn RETIRED PLANNED SUPERSEDED DRAFT CLOSED MINOR INSP_NOT_REQUIRED CAL_NOT_REQUIRED NA`,
}

/** How each status of every register reads. Accounts and attendance have lower-case states, records upper-case ones. */
export const STATUS_TONES: ReadonlyMap<string, StatusTone> = new Map(
  (Object.entries(KEYS_BY_TONE) as [StatusTone, string][]).flatMap(([tone, keys]) =>
    keys.split(/\s+/).map((key) => [key, tone] as const),
  ),
)

const isTone = (status: string): status is StatusTone => Object.hasOwn(KEYS_BY_TONE, status)

/** A tone's own name reads as that tone, for what no register has a status for. */
export function toneOf(status: string | null | undefined): StatusTone {
  if (!status) return 'neutral'
  return isTone(status) ? status : (STATUS_TONES.get(status) ?? 'neutral')
}
