import type { IsolationPlanState } from '../permitRecords'

/** The status as which a badge shows an isolation's. */
export const ISOLATION_BADGES: Record<IsolationPlanState, string> = {
  PLANNED: 'PENDING',
  APPLIED: 'PENDING',
  VERIFIED: 'VALID',
  LOST: 'EXPIRED',
  RELEASED: 'CLOSED',
}
