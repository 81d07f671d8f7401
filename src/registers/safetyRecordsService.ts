import { backendService, nothing } from '@/core/backendService'
import { personName } from '@/core/personName'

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

interface Member {
  id: string
  fullName: string
  email: string
}

const REPORT = `id, description, status, createdAt:created_at, resolvedAt:resolved_at, reportedBy:reported_by,
  receivedBy:received_by, receivedAt:received_at, resolvedBy:resolved_by`

const backend = backendService({ unavailable: 'Service unavailable.' })

/** What several screens share of an organisation's records. */
class SafetyRecordsService {
  listEmergencyReports() {
    return backend.list<EmergencyReport>((client) =>
      client.from('safety_emergency_reports').select(REPORT).order('created_at', { ascending: false }),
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
    const { data } = await backend.list<Member>((client) =>
      client.from('users').select('id, fullName:full_name, email'),
    )
    return Object.fromEntries((data ?? []).map((member) => [member.id, personName(member)]))
  }
}

export const safetyRecordsService = new SafetyRecordsService()
