import { backendService, nothing } from '@/core/backendService'

export interface EmergencyReport {
  id: string
  description: string
  status: 'OPEN' | 'ACKNOWLEDGED' | 'RESOLVED'
  createdAt: string
  resolvedAt: string | null
  reportedBy: string
  receivedBy: string | null
  receivedAt: string | null
  resolvedBy: string | null
}

interface ReportRow {
  id: string
  description: string
  status: EmergencyReport['status']
  created_at: string
  resolved_at: string | null
  reported_by: string
  received_by: string | null
  received_at: string | null
  resolved_by: string | null
}

const COLUMNS =
  'id, description, status, created_at, resolved_at, reported_by, received_by, received_at, resolved_by'

const toReport = (row: ReportRow): EmergencyReport => ({
  id: row.id,
  description: row.description,
  status: row.status,
  createdAt: row.created_at,
  resolvedAt: row.resolved_at,
  reportedBy: row.reported_by,
  receivedBy: row.received_by,
  receivedAt: row.received_at,
  resolvedBy: row.resolved_by,
})

const backend = backendService({ unavailable: 'Service unavailable.' })

/** What several screens share of an organisation's records. */
class SafetyRecordsService {
  listEmergencyReports() {
    return backend.ask<ReportRow[] | null, EmergencyReport[]>(
      (client) =>
        client.from('safety_emergency_reports').select(COLUMNS).order('created_at', { ascending: false }),
      { gives: (rows) => (rows ?? []).map(toReport) },
    )
  }

  reportEmergency(description: string) {
    return backend.call(
      'report_norva_site_safety_emergency',
      { p_description: description, p_site_id: null },
      { unconfirmed: 'Unable to report this emergency.', gives: nothing },
    )
  }

  updateEmergencyStatus(reportId: string, status: 'ACKNOWLEDGED' | 'RESOLVED') {
    return backend.call(
      'update_norva_site_safety_emergency_status',
      { p_report_id: reportId, p_status: status },
      { unconfirmed: 'Unable to update this emergency report.', gives: nothing },
    )
  }

  /** Everybody's name by their id; empty when nobody's can be read. */
  async memberNames(): Promise<Record<string, string>> {
    const { data } = await backend.ask<{ id: string; full_name: string; email: string }[] | null>((client) =>
      client.from('users').select('id, full_name, email'),
    )
    return Object.fromEntries((data ?? []).map(({ id, full_name, email }) => [id, full_name || email]))
  }
}

export const safetyRecordsService = new SafetyRecordsService()
