import type { PermitStatus } from './permitRecords'

/** The status as which a badge shows a permit's. */
export const PERMIT_BADGES: Record<PermitStatus, string> = {
  DRAFT: 'PENDING',
  SUBMITTED: 'PENDING',
  UNDER_REVIEW: 'PENDING',
  APPROVED: 'PENDING',
  READY: 'PENDING',
  ACTIVE: 'ACTIVE',
  RESUMED: 'ACTIVE',
  HANDOVER_COMPLETED: 'ACTIVE',
  HANDOVER_REQUIRED: 'EXPIRING_SOON',
  SUSPENDED: 'EXPIRED',
  EXPIRED: 'EXPIRED',
  REJECTED: 'EXPIRED',
  CLOSED: 'CLOSED',
  CANCELLED: 'CLOSED',
  EXTENDED: 'CLOSED',
  HANDED_BACK: 'CLOSED',
}
