import { backendService } from '@/core/backendService'
import { pageOrigin } from '@/core/publicOrigin'
import type { OBSERVATION_SEVERITIES } from '@/registers/hseRegistersService'

export const WORKER_REPORT_TYPES = [
  'HAZARD',
  'NEAR_MISS',
  'UNSAFE_CONDITION',
  'STOP_WORK_REQUEST',
  'SUGGESTION',
  'FEEDBACK',
] as const
export const STOP_DECISIONS = ['CONTINUE', 'SUSPEND', 'STOP'] as const

export type WorkerReportType = (typeof WORKER_REPORT_TYPES)[number]
export type StopDecision = (typeof STOP_DECISIONS)[number]
type WorkerReportStatus = 'NEW' | 'TRIAGED' | 'ACTION' | 'CLOSED' | 'DISMISSED'

/** What a scanned code leads to. */
interface ReportLinkInfo {
  organization: string
  label: string
  project: string | null
  allowAnonymous: boolean
}

/** What whoever has the tracking code learns. */
export interface ReportTrackingStatus {
  reportType: WorkerReportType
  status: WorkerReportStatus
  stopDecision: StopDecision | null
  feedback: string | null
}

export interface ReportLink {
  id: string
  token: string
  /** Where the code hangs. */
  label: string
  projectId: string | null
  allowAnonymous: boolean
  active: boolean
  reports: number
}

export interface WorkerReport {
  id: string
  reportType: WorkerReportType
  status: WorkerReportStatus
  trackingCode: string
  description: string
  location: string | null
  createdAt: string
  linkLabel: string
  projectId: string | null
  language: 'ar' | 'en'
  anonymous: boolean
  /** Somebody gave their name, which only the owner and administrators see. */
  identityHidden: boolean
  reporter: string | null
  reporterContact: string | null
  risk: (typeof OBSERVATION_SEVERITIES)[number] | null
  triagedByName: string | null
  triagedAt: string | null
  internalNote: string | null
  stopDecision: StopDecision | null
  stopPermitId: string | null
  stopPermitNumber: string | null
  stopDecidedByName: string | null
  stopDecidedAt: string | null
  outcome: 'OBSERVATION' | 'INCIDENT' | 'CAPA' | 'NO_ACTION' | 'DUPLICATE' | null
  observationId: string | null
  incidentId: string | null
  correctiveActionId: string | null
  feedbackPublic: string | null
}

export type TriageAction =
  | 'STOP_REVIEW'
  | 'TRIAGE'
  | 'TO_OBSERVATION'
  | 'TO_INCIDENT'
  | 'TO_CAPA'
  | 'CLOSE'
  | 'DISMISS'
  | 'FEEDBACK'

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class WorkerReportRepository {
  /** For whoever scanned a code, signed in or not; null for a code that was taken down. */
  linkInfo(token: string) {
    return backend.call<ReportLinkInfo | null>('get_norva_site_safety_report_link', { p_token: token })
  }

  submit(token: string, fields: Record<string, string | boolean>) {
    return backend.callOnce<{ trackingCode: string } | null>('submit_norva_site_safety_worker_report', {
      p_token: token,
      p_fields: fields,
    })
  }

  status(trackingCode: string) {
    return backend.call<ReportTrackingStatus | null>('get_norva_site_safety_report_status', {
      p_tracking_code: trackingCode,
    })
  }

  list() {
    return backend.call<{ reports: WorkerReport[]; links: ReportLink[] }>(
      'list_norva_site_safety_worker_reports',
    )
  }

  triage(id: string, action: TriageAction, fields: Record<string, string | null> = {}) {
    return backend.call('triage_norva_site_safety_worker_report', {
      p_id: id,
      p_action: action,
      p_fields: fields,
    })
  }

  /** Changes only the given fields; without an id it makes a link. */
  saveLink(
    id: string | null,
    fields: Partial<Pick<ReportLink, 'label' | 'projectId' | 'allowAnonymous' | 'active'>>,
  ) {
    return backend.callOnce('save_norva_site_safety_report_link', { p_id: id, p_fields: fields })
  }
}

export const workerReportRepository = new WorkerReportRepository()

/** Where a code leads: to the form of the address that this page came from. */
export const buildReportUrl = (token: string) => `${pageOrigin()}/report/${token}`
