/*
 * Decides which groups of the register a permit belongs to, with one predicate for each. They keep
 * no state and the caller passes the moment in milliseconds. Groups may overlap: an active permit
 * near its end is in both `active` and `expiring`.
 */
import { awaitsHandback, isLive, isWorking, type PermitLine } from './permitRecords'

const HOUR = 3_600_000
const HIGH_RISK_TYPES = [
  'HOT_WORK',
  'CONFINED_SPACE',
  'ELECTRICAL',
  'LIFTING',
  'WORK_AT_HEIGHT',
  'EXCAVATION',
]

/** The tiles of the live register: which permits each one holds at a moment. */
export const REGISTER_GROUPS = {
  active: ({ status }: PermitLine) => isWorking(status),
  handover: ({ status }: PermitLine) => status === 'HANDOVER_REQUIRED',
  /** Those whose time is over already count too. */
  expiring: ({ status, maxActiveUntil, validTo }: PermitLine, now: number) =>
    isWorking(status) && Math.min(Date.parse(maxActiveUntil ?? validTo), Date.parse(validTo)) - now < HOUR,
  // Counts only past ten full hours: at 12:00 a start at 01:59 is in, one at 02:00 is not.
  near12: ({ status, effectiveStart }: PermitLine, now: number) =>
    isWorking(status) && effectiveStart !== null && now - Date.parse(effectiveStart) > 10 * HOUR,
  suspended: ({ status }: PermitLine) => status === 'SUSPENDED',
  pending: ({ status }: PermitLine) => status === 'SUBMITTED' || status === 'UNDER_REVIEW',
  upcoming: ({ status }: PermitLine) => status === 'APPROVED' || status === 'READY',
  // Acceptance takes out a warning but never a block.
  simops: ({ status, simops }: PermitLine) =>
    isLive(status) && (simops?.result === 'BLOCK' || (simops?.result === 'WARNING' && !simops.acceptedAt)),
  // A missing list counts as an empty one.
  isolation: ({ status, isolations }: PermitLine) => isLive(status) && (isolations?.length ?? 0) > 0,
  // Takes the whole permit, since an expired one counts only until it is handed back.
  closure: (permit: PermitLine) => permit.status === 'HANDED_BACK' || awaitsHandback(permit),
  highRisk: ({ status, permitType }: PermitLine) => isLive(status) && HIGH_RISK_TYPES.includes(permitType),
} satisfies Record<string, (permit: PermitLine, now: number) => boolean>

export type RegisterGroup = keyof typeof REGISTER_GROUPS
