/*
 * Counts the expired and expiring papers of a contractor, lists the required kinds he has no
 * usable paper for, and turns a paper's state into a badge status.
 */
import {
  type Contractor,
  type DocumentState,
  REQUIRED_CONTRACTOR_DOCUMENT_KINDS,
} from '@/registers/contractorRecords'

/** What is out of order among a contractor's papers. */
export function documentSummary({ documents }: Contractor) {
  // Papers of another status count nowhere below, not even towards a required kind.
  const active = documents.filter(({ status }) => status === 'ACTIVE')
  const inState = (wanted: DocumentState) => active.filter(({ state }) => state === wanted).length
  // A required kind whose one active paper is EXPIRED adds 1 to expired and is also listed as
  // missing, while an EXPIRING paper still covers its kind.
  return {
    expired: inState('EXPIRED'),
    expiring: inState('EXPIRING'),
    missing: REQUIRED_CONTRACTOR_DOCUMENT_KINDS.filter(
      (required) => !active.some(({ kind, state }) => kind === required && state !== 'EXPIRED'),
    ),
  }
}

const BADGES: Partial<Record<string, string>> = {
  VALID: 'VALID',
  EXPIRING: 'EXPIRING_SOON',
  EXPIRED: 'EXPIRED',
}

/** The badge of a paper's state. */
export const stateBadge = (state: string) => BADGES[state] ?? 'CLOSED'
