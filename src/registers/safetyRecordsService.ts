/*
 * Reads and changes an organisation's emergency reports, privacy settings and data subject
 * requests, and looks up its members' names. Reads select straight from tables, while changes go
 * through named backend functions that take `p_` arguments. Column names become the interfaces'
 * field names on the way in, by aliases in the select or by hand. The class keeps no state, and
 * its queries name no organisation, so the backend decides which rows a caller gets.
 */
import { backendService, nothing } from '@/core/backendService'
import { personName } from '@/core/personName'
import { fail, ok } from '@/core/serviceResult'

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

/**
 * `setPrivacySettings` takes only two of these fields; the region is read here but cannot be
 * changed through this class.
 */
export interface PrivacySettings {
  /** None while the organisation has not decided. */
  evidenceRetentionDays: number | null
  dataResidencyRegion: string
  workerNoticeAcknowledged: boolean
}

export interface DataSubjectRequest {
  id: string
  subjectDescription: string
  requestType: 'ACCESS' | 'DELETION' | 'CORRECTION'
  status: 'OPEN' | 'IN_PROGRESS' | 'COMPLETED'
  notes: string | null
  createdAt: string
}

interface Member {
  id: string
  fullName: string
  email: string
}

/**
 * Each `alias:column` pair renames a column in the answer, so `reported_by` arrives as
 * `reportedBy` and the rows need no mapping. The compiler does not compare this text with
 * `EmergencyReport`: a field added there stays undefined until it is selected here too.
 */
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

  /**
   * The caller makes `captureId`, so it also decides whether a repeated attempt carries the same
   * one, and it can abandon the request through `signal`. No site is passed on.
   */
  reportEmergency(description: string, captureId: string, signal: AbortSignal) {
    return backend.act(
      'report_norva_site_safety_emergency',
      { p_description: description, p_site_id: null, p_capture_id: captureId },
      { unconfirmed: 'Unable to report this emergency.', signal },
    )
  }

  /**
   * `lastWords` is the description that its reader has seen, and `missing` whoever they know to be missing: somebody may have
   * called for help since, or been missed.
   */
  updateEmergencyStatus(
    reportId: string,
    status: 'ACKNOWLEDGED' | 'RESOLVED',
    lastWords: string,
    missing: string[] = [],
  ) {
    return backend.act(
      'update_norva_site_safety_emergency_status',
      { p_report_id: reportId, p_status: status, p_last_words: lastWords, p_missing: missing },
      { unconfirmed: 'Unable to update this emergency report.' },
    )
  }

  getPrivacySettings() {
    return backend.attempt<PrivacySettings>(async (client) => {
      // `maybeSingle` gives null data without an error when there is no row, and an error when
      // there are several.
      const { data, error } = await client
        .from('organization_privacy_settings')
        .select('evidence_retention_days, data_residency_region, worker_notice_acknowledged')
        .maybeSingle()
      // Checked before the data, which is null after an error too: the other way round, a failed
      // read would be told as missing settings.
      if (error) return fail(error.message)
      if (!data) return fail('Privacy settings not found.')
      return ok({
        evidenceRetentionDays: data.evidence_retention_days,
        dataResidencyRegion: data.data_residency_region,
        workerNoticeAcknowledged: data.worker_notice_acknowledged,
      })
    })
  }

  /**
   * Both values are sent each time, so whoever changes one must pass the current value of the
   * other. A null retention is sent as null, which stands for undecided.
   */
  setPrivacySettings(settings: Pick<PrivacySettings, 'evidenceRetentionDays' | 'workerNoticeAcknowledged'>) {
    return backend.act(
      'set_norva_site_safety_privacy_settings',
      {
        p_evidence_retention_days: settings.evidenceRetentionDays,
        p_worker_notice_acknowledged: settings.workerNoticeAcknowledged,
      },
      { unconfirmed: 'Unable to update privacy settings.' },
    )
  }

  listDataSubjectRequests() {
    return backend.list<DataSubjectRequest>((client) =>
      client
        .from('data_subject_requests')
        .select(
          'id, subjectDescription:subject_description, requestType:request_type, status, notes, createdAt:created_at',
        )
        .order('created_at', { ascending: false }),
    )
  }

  /**
   * Carries no capture id as `reportEmergency` does, and is sent with `callOnce` where the other
   * changes here use `act`.
   */
  submitDataSubjectRequest(subjectDescription: string, requestType: string) {
    return backend.callOnce(
      'submit_norva_site_safety_data_subject_request',
      { p_subject_description: subjectDescription, p_request_type: requestType },
      { unconfirmed: 'Unable to submit this request.', gives: nothing },
    )
  }

  resolveDataSubjectRequest(requestId: string, status: 'IN_PROGRESS' | 'COMPLETED') {
    return backend.act(
      'resolve_norva_site_safety_data_subject_request',
      { p_request_id: requestId, p_status: status, p_notes: null },
      { unconfirmed: 'Unable to update this request.' },
    )
  }

  /** Everybody's name by their id; empty when nobody's can be read. */
  async memberNames(): Promise<Record<string, string>> {
    // Only the data is taken: a failed read is not told to the caller, who gets an empty record
    // and must cope with ids that have no name.
    const { data } = await backend.list<Member>((client) =>
      client.from('users').select('id, fullName:full_name, email'),
    )
    return Object.fromEntries((data ?? []).map((member) => [member.id, personName(member)]))
  }
}

export const safetyRecordsService = new SafetyRecordsService()
