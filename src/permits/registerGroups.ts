import { isLive, isWorking, type Permit, type PermitLine } from './permitRecords'

const HOUR = 3_600_000
const HIGH_RISK_TYPES = [
  'HOT_WORK',
  'CONFINED_SPACE',
  'ELECTRICAL',
  'LIFTING',
  'WORK_AT_HEIGHT',
  'EXCAVATION',
]

type AnyPermit = PermitLine & Partial<Pick<Permit, 'simops' | 'isolations'>>

/** The tiles of the live register: which permits each one holds at a moment. */
export const REGISTER_GROUPS = {
  active: ({ status }: AnyPermit) => isWorking(status),
  handover: ({ status }: AnyPermit) => status === 'HANDOVER_REQUIRED',
  /** Those whose time is over already count too. */
  expiring: ({ status, maxActiveUntil, validTo }: AnyPermit, now: number) =>
    isWorking(status) && Math.min(Date.parse(maxActiveUntil ?? validTo), Date.parse(validTo)) - now < HOUR,
  near12: ({ status, effectiveStart }: AnyPermit, now: number) =>
    isWorking(status) && effectiveStart !== null && now - Date.parse(effectiveStart) > 10 * HOUR,
  suspended: ({ status }: AnyPermit) => status === 'SUSPENDED',
  pending: ({ status }: AnyPermit) => status === 'SUBMITTED' || status === 'UNDER_REVIEW',
  upcoming: ({ status }: AnyPermit) => status === 'APPROVED' || status === 'READY',
  simops: ({ status, simops }: AnyPermit) =>
    isLive(status) && (simops?.result === 'BLOCK' || (simops?.result === 'WARNING' && !simops.acceptedAt)),
  isolation: ({ status, isolations }: AnyPermit) => isLive(status) && (isolations?.length ?? 0) > 0,
  closure: ({ status, handedBackAt }: AnyPermit) =>
    status === 'HANDED_BACK' || (status === 'EXPIRED' && !handedBackAt),
  highRisk: ({ status, permitType }: AnyPermit) => isLive(status) && HIGH_RISK_TYPES.includes(permitType),
} satisfies Record<string, (permit: AnyPermit, now: number) => boolean>

export type RegisterGroup = keyof typeof REGISTER_GROUPS
