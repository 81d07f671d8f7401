/*
 * Reads and writes incidents, their investigations and actions, and hours worked, through one
 * shared `backend`. Lists are selected from tables, while changes and computed reports go through
 * named functions on the server. The lists for the registers join a limited number of the newest
 * records with all unfinished ones; the `listAll` variants set no such limit. Incidents pass
 * through `withInvestigations` in both cases, which gives them their final shape. Answers are
 * `ServiceResult` values, so callers must look at `success` before using the data.
 */
import { backendService, nothing } from '@/core/backendService'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { Client } from '@/core/typedTables'
import type { HseKpis, MonthlyHseReport, StatisticsPack } from './indicatorRecords'
import type {
  IncidentAction,
  IncidentInvestigation,
  IncidentRecord,
  IncidentReport,
  IncidentStatus,
} from './incidentRecords'
import type { ManHoursFields, ManHoursImportSummary, ManHoursRecord } from './manHoursRecords'

/** How far back the lists go. What still needs work is in them, however old. */
const NEWEST_INCIDENTS = 300
const NEWEST_HOURS = 500

/**
 * Each `name:column` pair renames a database column to the field of `IncidentRecord`, so a new
 * field has to be added in both places. The last entry embeds the related injuries row, which
 * `withInvestigations` flattens.
 */
const INCIDENT = `id, classification, description, occurredAt:occurred_at, createdAt:created_at, status,
  reportedBy:reported_by, investigatorId:investigator_id, investigationStartedAt:investigation_started_at,
  closedBy:closed_by, closedAt:closed_at, closureNote:closure_note, projectId:project_id, siteId:site_id,
  isHipo:is_hipo, isSerious:is_serious, location, lostDays:lost_days,
  immediateActions:immediate_actions, contractorName:contractor_name, authorityNotifiedAt:authority_notified_at,
  authorityReference:authority_reference, injuries:safety_incident_injuries(injuredPersons:injured_persons)`

/**
 * `incidentId` is what ties an investigation to its incident; without it in the selection the join
 * in `withInvestigations` would find nothing.
 */
const INVESTIGATION = `id, incidentId:incident_id, problemStatement:problem_statement, whys, rootCause:root_cause,
  contributingFactors:contributing_factors, updatedAt:updated_at`

/**
 * `seen` carries the `edits` column as it was when read; `reviewManHours` sends it back with the
 * decision.
 */
const MAN_HOURS = `id, projectId:project_id, siteId:site_id, workDate:work_date, periodEnd:period_end, workforce,
  contractorName:contractor_name, headcount, hours, source, timeSiteName:time_site_name, status, note,
  createdAt:created_at, seen:edits`

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** The newest records and all that still need work, each once, in the order of the first of them. */
async function withUnfinished<Row extends { id: string }>([newest, unfinished]: [
  Promise<ServiceResult<Row[]>>,
  Promise<ServiceResult<Row[]>>,
]): Promise<ServiceResult<Row[]>> {
  // Both requests are already under way when they arrive here, so awaiting them in turn does not
  // make the second wait for the first.
  const [recent, open] = [await newest, await unfinished]
  // One failed half fails the whole, since a list lacking its unfinished records would look
  // complete. If both failed, the answer is that of the newest.
  if (!recent.success || !open.success) return recent.success ? open : recent
  const known = new Set(recent.data.map(({ id }) => id))
  // With `a, b` as the newest and `b, c` unfinished, the result is `a, b, c`: `b` is dropped from
  // the second list, and older unfinished records follow at the end.
  return ok([...recent.data, ...open.data.filter(({ id }) => !known.has(id))])
}

/** Outside parties are not told who was hurt. */
type IncidentRow = Omit<IncidentRecord, 'injuredPersons'> & {
  injuries: Pick<IncidentRecord, 'injuredPersons'> | null
}

/**
 * Commas at the top level mean "or", those inside `and(...)` mean "and". A closed incident thus
 * still counts as unfinished while it is serious and has no notice to the authority.
 */
const UNFINISHED = 'status.neq.CLOSED,and(is_serious.is.true,authority_notified_at.is.null)'

const askIncidents = (client: Client) =>
  client.from('safety_incidents').select(INCIDENT).order('occurred_at', { ascending: false })

const askManHours = (client: Client) =>
  client.from('safety_man_hours').select(MAN_HOURS).order('work_date', { ascending: false })

/** Incidents, the hours that injuries are counted against, and what follows from both. */
class HseRepository {
  /** Newest first, each with its investigation: those that the register shows, and the one that a link leads to. */
  listIncidents(focusedId: string | null = null) {
    // The id is written into the text of the filter, where commas and brackets have a meaning, so
    // only 36 characters of lower-case hex digits and hyphens get in. Null or anything else leaves
    // the filter at `UNFINISHED`.
    const isId = /^[\da-f-]{36}$/.test(focusedId ?? '')
    // Ordering by id after the date settles ties, so the limit cuts at a definite place among
    // incidents of the same moment. The focused incident joins the second request, which has no
    // limit, and is therefore found even when it is old and closed.
    return this.withInvestigations(
      withUnfinished<IncidentRow>([
        backend.ask<IncidentRow[]>((client) => askIncidents(client).order('id').limit(NEWEST_INCIDENTS)),
        backend.list<IncidentRow>((client) =>
          askIncidents(client).or(isId ? `${UNFINISHED},id.eq.${focusedId}` : UNFINISHED),
        ),
      ]),
    )
  }

  /** The same, however many there are. */
  listAllIncidents() {
    return this.withInvestigations(backend.list<IncidentRow>(askIncidents))
  }

  /**
   * Completes incidents with injured persons and investigation. The second step may fail without
   * failing the list, and the result shows it: `investigation` is null where none exists and
   * absent where they could not be read.
   */
  private async withInvestigations(
    asked: Promise<ServiceResult<IncidentRow[]>>,
  ): Promise<ServiceResult<IncidentRecord[]>> {
    // The investigations are read for all incidents at once, alongside the incidents and not after
    // them, so no ids are needed first.
    const [answer, investigations] = await Promise.all([
      asked,
      backend.list<IncidentInvestigation & { id: string }>((client) =>
        client.from('safety_incident_investigations').select(INVESTIGATION),
      ),
    ])
    if (!answer.success) return answer
    // Someone who may not see the injuries gets null for them, which becomes an empty list; here
    // that looks the same as nobody being hurt.
    const incidents = answer.data.map(({ injuries, ...incident }) => ({
      ...incident,
      injuredPersons: injuries?.injuredPersons ?? [],
    }))
    // The field must stay absent here: `readIncidents` in `hseReports` refuses to make a table
    // from such records, and filling in null would pass them off as not investigated.
    if (!investigations.success) return ok(incidents)
    const found = new Map(investigations.data.map((one) => [one.incidentId, one]))
    return ok(incidents.map((one) => ({ ...one, investigation: found.get(one.id) ?? null })))
  }

  reportIncident(fields: IncidentReport) {
    return backend.callOnce<{ incidentId: string }>('report_norva_site_safety_incident_details', {
      p_fields: fields,
    })
  }

  setStatus(
    incidentId: string,
    status: IncidentStatus,
    { note = null, investigatorId = null }: { note?: string | null; investigatorId?: string | null },
  ) {
    // A note or investigator that the caller leaves out is sent as null, not omitted.
    return backend.act('update_norva_site_safety_incident_status', {
      p_incident_id: incidentId,
      p_status: status,
      p_note: note,
      p_investigator_id: investigatorId,
    })
  }

  recordAuthorityNotification(incidentId: string, notifiedAt: string, reference: string) {
    return backend.call('record_norva_site_safety_authority_notification', {
      p_incident_id: incidentId,
      p_notified_at: notifiedAt,
      p_reference: reference,
    })
  }

  /**
   * Takes only the fields to be saved, among them some that belong to the incident itself, such as
   * `lostDays` and `classification`. The incident is named by its own argument, so `incidentId` is
   * kept out of the fields by type.
   */
  saveInvestigation(
    incidentId: string,
    fields: Partial<
      Omit<IncidentInvestigation, 'incidentId' | 'updatedAt'> &
        Pick<
          IncidentRecord,
          'lostDays' | 'classification' | 'occurredAt' | 'contractorName' | 'isSerious' | 'injuredPersons'
        >
    > & { before?: object },
  ) {
    return backend.callOnce(
      'save_norva_site_safety_investigation',
      { p_incident_id: incidentId, p_fields: fields },
      { gives: nothing },
    )
  }

  createIncidentAction(
    incidentId: string,
    title: string,
    assignedUserId: string | null,
    dueDate: string | null,
  ) {
    // The source type must match the one that `listIncidentActions` filters by, or the new action
    // would be missing from that list.
    return backend.callOnce(
      'create_norva_site_safety_corrective_action',
      {
        p_source_type: 'INCIDENT',
        p_source_id: incidentId,
        p_title: title,
        p_description: null,
        p_assigned_user_id: assignedUserId,
        p_due_date: dueDate,
      },
      { gives: nothing },
    )
  }

  listIncidentActions() {
    // `sourceId` holds the incident's id because of the filter on the type; callers can match
    // actions to incidents by it.
    return backend.list<IncidentAction>((client) =>
      client
        .from('safety_corrective_actions')
        .select(
          `id, sourceId:source_id, title, status, effectiveness, assignedUserId:assigned_user_id, dueDate:due_date`,
        )
        .eq('source_type', 'INCIDENT'),
    )
  }

  /** Newest first: those that the register shows. */
  listManHours() {
    // Hours awaiting review are added however old they are, as unfinished incidents are in
    // `listIncidents`.
    return withUnfinished<ManHoursRecord>([
      backend.ask<ManHoursRecord[]>((client) => askManHours(client).order('id').limit(NEWEST_HOURS)),
      backend.list<ManHoursRecord>((client) => askManHours(client).eq('status', 'PENDING_REVIEW')),
    ])
  }

  /** The same, however many there are. */
  listAllManHours() {
    return backend.list<ManHoursRecord>(askManHours)
  }

  /** Without an id, adds an entry. */
  saveManHours(id: string | null, fields: Partial<ManHoursFields>) {
    return backend.callOnce(
      'save_norva_site_safety_man_hours',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  reviewManHours(
    entries: Pick<ManHoursRecord, 'id' | 'seen'>[],
    decision: 'ACCEPTED' | 'REJECTED',
    note: string | null = null,
  ) {
    // One decision and one note apply to all entries. Entries `a` and `b` send their ids as a list
    // and `p_seen` as an object from id to `seen`, so the server learns which state of each entry
    // was judged. Pass the entries as they were shown; reading them anew just before would defeat
    // that.
    return backend.call('review_norva_site_safety_man_hours', {
      p_ids: entries.map(({ id }) => id),
      p_decision: decision,
      p_note: note,
      p_seen: Object.fromEntries(entries.map(({ id, seen }) => [id, seen])),
    })
  }

  /** Sums the attendance that NORVA Time knows of a period. */
  syncFromTime(since: string, until: string) {
    return backend.invoke<ManHoursImportSummary>(
      'sync-norva-time-man-hours',
      { since, until },
      { unconfirmed: 'Import failed.' },
    )
  }

  /** Of one project or, without one, of all; from and to are days. */
  kpis(projectId: string | null, from: string, to: string) {
    return backend.call<HseKpis>('get_norva_site_safety_hse_kpis', {
      p_project_id: projectId,
      p_from: from,
      p_to: to,
    })
  }

  /** `month` is its first day. */
  monthlyReport(month: string, projectId: string | null) {
    return backend.call<MonthlyHseReport>('get_norva_site_safety_monthly_report', {
      p_month: month,
      p_project_id: projectId,
    })
  }

  art260(year: number, half: 1 | 2) {
    return backend.call<StatisticsPack>('get_norva_site_safety_art260_pack', { p_year: year, p_half: half })
  }
}

/**
 * The class keeps no state of its own, so one instance serves all callers.
 */
export const hseRepository = new HseRepository()
