import { backendService } from '@/core/backendService'
import type { Counts } from '../fetchDashboard'
import type { LeadingIndicatorValues } from './leadingIndicators'

export interface FailingControl {
  controlId: string
  code: string
  titleEn: string
  titleAr: string
  permitId: string | null
  permitNumber: string | null
  response: string
  owner: string | null
  hasEvidence: boolean
  result: string
}

export interface ShiftHandover {
  status: 'PREPARED' | 'ACKNOWLEDGED'
  shiftDate: string
  outgoing: string
  incoming: string | null
  permitsWorking: number
  controlFailures: number | null
  notes: string | null
}

export interface Readiness {
  credentialsExpiring: number
  credentialsExpired: number
  credentialsSuspended: number
  workersWithGaps: number
  contractorDocsExpiring: number
  contractorsBlocked: { id: string; name: string; issues: { code: string }[] }[]
}

export interface ActivityEntry {
  at: string
  type: string
  id: string
  action: string
  /** The status that it came to, or whom it was shared with. */
  to?: string | null
  actor?: string | null
  note?: string | null
}

export interface AIOutputs {
  awaitingReview: number
  latest: { id: string; at: string; type: string; reviewed: boolean; excerpt: string }[]
}

export interface DashboardSectionsData {
  controls: { active: number; permitsBlocked: number; siteStates?: Counts | null; failing: FailingControl[] }
  queue: Counts
  evidenceGaps: { kind: string; id: string; title: string; titleAr?: string }[]
  logbook: ShiftHandover | null
  readiness: Readiness
  activity: ActivityEntry[]
  ai: AIOutputs
}

const backend = backendService({ unavailable: 'Service unavailable.' })

export const fetchSections = () =>
  backend.call<DashboardSectionsData>('get_norva_site_safety_dashboard_sections')

export const fetchLeadingIndicators = (days: number) =>
  backend.call<LeadingIndicatorValues>('get_norva_site_safety_leading_indicators', { p_days: days })
